#!/usr/bin/env python3
"""Writes the class records, through which scripts and the server reach classes and their members by name. Reads the
classes that are marked with the macros of runtime/Class.h.

classes.py ROOT OUT NAME [PART]   reads ROOT (src or tests) or a part of it, "engine" or "game"; writes to OUT:
  FOLDER/classes.cpp       the records of the marked classes in that folder's headers, for a part of src also of the
                           next folders; engine.classes.cpp for the engine
  FOLDER/File.classes.h    those of a .cpp file, which includes it as its last line
  NAME.cpp                 the list of all of them, as a function NAME()
Files whose contents stay the same aren't written again. With --list, only prints the .cpp files to compile.
"""
import collections
import itertools
import os
import pickle
import re
import sys

import layers

TOKEN = re.compile(r'"(?:\\.|[^"\\])*"|\'(?:\\.|[^\'\\])*\'|[A-Za-z_]\w*|\d[\w.\']*|::|->|&&|\S')
NOISE = re.compile(r'\bR"\(.*?\)"|//[^\n]*|/\*.*?\*/|("(?:\\.|[^"\\\n])*"|\'(?:\\.|[^\'\\\n])*\')|^[ \t]*#(?:[^\n]*\\\n)*[^\n]*', re.S | re.M)
WIRE_MARKS = {'RECEIVED', 'SENT', 'WIRE'}
MARKS = {'PROPERTY', 'PROPERTY_AS', 'UNLISTED', *WIRE_MARKS, *(f'{m}_AS' for m in WIRE_MARKS), 'INJECT', 'INJECT_ID',
         'INJECT_OPTIONAL', 'UNSEEN', 'ON_INIT', 'ON_DESTROY', 'HANDLES', 'HANDLES_IN_ORDER'}
SPECIFIERS = {'virtual', 'static', 'inline', 'constexpr', 'explicit', 'mutable', 'constinit'}
# Names that C++ or the records reserve. A member with such a name has a "_" at its end.
KEYWORDS = {'Class', 'default', 'delete', 'export', 'new', 'operator', 'register', 'switch', 'template'}
OPEN, CLOSE = '([{', ')]}'
# The largest number of headers whose records share a file, unless a single folder has more. Larger files make a clean
# build faster, but the build after a small change slower.
HEADERS_TOGETHER = 24
# The last word of a parameter without a name can be one of these.
TYPE_WORDS = {'bool', 'char', 'const', 'double', 'float', 'int', 'long', 'short', 'unsigned'}


class Token(str):
    line = 0


class Unreadable(Exception):
    pass


class Member:
    def __init__(self):
        self.marks, self.access, self.static, self.virtual = {}, '', False, False
        self.type, self.name, self.params, self.tail = [], '', None, []
        self.place = ''


class ClassText:
    def __init__(self, name, scope, options):
        self.name, self.scope, self.options = name, scope, options
        self.base, self.interfaces, self.members, self.interface, self.words = None, [], [], False, set()
        self.package = self.place = ''

    @property
    def full(self):
        return '::'.join(self.scope + [self.name])


def fail(place, text):
    sys.exit(f'{place}: error: {text}')


def tokens_of(source):
    plain = NOISE.sub(lambda m: m.group(1) or ' ' + '\n' * m.group().count('\n'), source)
    tokens = []
    for number, line in enumerate(plain.split('\n'), 1):
        for word in TOKEN.findall(line):
            tokens.append(Token(word))
            tokens[-1].line = number
    return tokens


def closing(tokens, at):
    """Returns the index of the bracket that closes the one at the index `at`."""
    depth = 0
    for i in range(at, len(tokens)):
        depth += (tokens[i] in OPEN) - (tokens[i] in CLOSE)
        if depth == 0:
            return i
    raise Unreadable(tokens[at].line, f'this {tokens[at]} is never closed')


def split(tokens, separator=','):
    """Splits the tokens at each separator that isn't inside brackets or <>."""
    parts, depth, angle = [[]], 0, 0
    for i, token in enumerate(tokens):
        depth += (token in OPEN) - (token in CLOSE)
        if depth == 0 and token == '<' and i and re.match(r'\w', tokens[i - 1]):
            angle += 1
        elif depth == 0 and token == '>' and angle:
            angle -= 1
        if token == separator and depth == 0 and angle == 0:
            parts.append([])
        else:
            parts[-1].append(token)
    return [part for part in parts if part]


def text(tokens):
    out = ''
    for token in tokens:
        if out and re.match(r'\w', token) and re.search(r'[\w>&*,]$', out):
            out += ' '
        out += token
    return out


def statements(tokens):
    """Yields the declarations in the body of a class, without the bodies of its functions."""
    i, start = 0, 0
    angle = 0
    parens = False
    while i < len(tokens):
        token = tokens[i]
        if token in ('public', 'private', 'protected') and i + 1 < len(tokens) and tokens[i + 1] == ':' and i == start:
            yield [token, ':']
            i += 2
            start = i
            continue
        if token in ('CLASS', 'INTERFACE') and i == start:
            i = start = closing(tokens, i + 1) + 1
            continue
        if token == '(' and angle == 0:
            parens = True
            i = closing(tokens, i) + 1
            continue
        if token == '<' and re.match(r'\w', tokens[i - 1]) and not parens:
            angle += 1
        elif token == '>' and angle:
            angle -= 1
        if token == '=' and tokens[start] != 'using' and not parens:
            # Skips an initializer, which contains no declarations.
            while tokens[i] != ';':
                i = closing(tokens, i) + 1 if tokens[i] in OPEN else i + 1
            continue
        if token == '{':
            end = closing(tokens, i)
            is_type = tokens[start] in ('class', 'struct', 'enum', 'union')
            is_body = parens and not is_type
            if is_body:
                # In `: a(b), c{d} {}`, the braces of an initializer aren't the body of the constructor.
                colon = next((j for j in range(start, i) if tokens[j] == ':'), None)
                if colon is not None and re.match(r'\w|>', tokens[i - 1]):
                    i = end + 1
                    continue
                yield tokens[start:colon if colon is not None else i]
                i = end + 1
                if i < len(tokens) and tokens[i] == ';':
                    i += 1
                start, parens, angle = i, False, 0
                continue
            i = end + 1
            continue
        if token == ';':
            if i > start:
                yield tokens[start:i]
            start, parens, angle = i + 1, False, 0
        i += 1


def parse_member(path, owner, tokens, access):
    """Returns the members that a declaration defines."""
    member = Member()
    member.access, member.place = access, f'{path}:{tokens[0].line}'
    while tokens and tokens[0] in MARKS:
        mark, tokens = tokens[0], tokens[1:]
        argument = ''
        if tokens and tokens[0] == '(':
            end = closing(tokens, 0)
            argument, tokens = text(tokens[1:end]).strip('"'), tokens[end + 1:]
        if mark == 'PROPERTY_AS':
            mark = 'PROPERTY'
        member.marks[mark] = argument
    while len(tokens) > 1 and tokens[0] == '[' and tokens[1] == '[':
        tokens = tokens[closing(tokens, 0) + 1:]
    if not tokens or tokens[0] in ('using', 'typedef', 'friend', 'template', 'static_assert', 'class', 'struct', 'enum',
                                   'union', '~') or 'operator' in tokens or '~' in tokens[:3]:
        return []
    # A declaration is a function if there is a parenthesis after a name that isn't inside <>.
    angle = 0
    for i, token in enumerate(tokens):
        if token == '<' and i and re.match(r'\w', tokens[i - 1]):
            angle += 1
        elif token == '>' and angle:
            angle -= 1
        elif token in ('=', '{') and angle == 0:
            break
        elif token == '(' and angle == 0:
            end = closing(tokens, i)
            member.name, member.params, member.tail = tokens[i - 1], split(tokens[i + 1:end]), tokens[end + 1:]
            head = tokens[:i - 1]
            if not re.fullmatch(r'[A-Za-z_$][\w$]*', member.name) or (not head and member.name.isupper()):
                fail(member.place, f"can't read the declaration that begins with {text(tokens[:i + 2])}")
            if tokens[i + 1] in ('*', '&'):
                fail(member.place, 'give the type of a pointer to a function a name, with "using"')
            if member.params == [['void']]:
                member.params = []
            member.static, member.virtual = 'static' in head, 'virtual' in head
            member.type = [t for t in head if t not in SPECIFIERS]
            return [member]
    declarators = split(tokens)
    members = []
    for n, part in enumerate(declarators):
        ends = [part.index(t) for t in ('=', '{', '[', ':') if t in part]
        head = part[:min(ends)] if ends else part
        if ':' in part and '=' not in part[:part.index(':')] and '?' not in part:
            return members  # A bit field has no address.
        one = Member()
        one.marks, one.access, one.name, one.place = member.marks, access, head[-1], member.place
        one.type = [t for t in head[:-1] if t not in SPECIFIERS] if n == 0 else members[0].type if members else []
        one.static = 'static' in declarators[0]
        if '&' in one.type:
            continue
        members.append(one)
    return members


def parse(path):
    """Returns the marked classes of a file, the names of all classes that it defines, and of those that it declares."""
    with open(path, encoding='utf-8') as file:
        source = file.read()
    if not re.search(r'\b(class|struct)\b', source):
        return [], set(), set()
    tokens = tokens_of(source)
    classes, defined, declared = [], set(), set()

    def body(tokens, scope):
        i = 0
        while i < len(tokens):
            token = tokens[i]
            if token == 'namespace':
                brace = next(j for j in range(i, len(tokens)) if tokens[j] in '{=;')
                if tokens[brace] == '{':
                    names = [t for t in tokens[i + 1:brace] if t != '::']
                    end = closing(tokens, brace)
                    body(tokens[brace + 1:end], scope + names)
                    i = end
            elif token == 'template':
                i = next((j for j in range(i, len(tokens)) if tokens[j] in '{;'), len(tokens))
                i = closing(tokens, i) if i < len(tokens) and tokens[i] == '{' else i
            elif token in ('class', 'struct') and i + 1 < len(tokens):
                name = tokens[i + 1]
                end = next((j for j in range(i, len(tokens)) if tokens[j] in '{;'), len(tokens))
                if end < len(tokens) and tokens[end] == '{':
                    defined.add(name)
                    close = closing(tokens, end)
                    inner = tokens[end + 1:close]
                    if inner and inner[0] in ('CLASS', 'INTERFACE'):
                        classes.append(read_class(path, name, scope, tokens[i + 2:end], inner))
                    elif late := next((t for t in inner if t in ('CLASS', 'INTERFACE')), None):
                        fail(f'{path}:{late.line}', f'{late}() must be the first line in the class {name}')
                    i = close
                else:
                    # The project's own types are declared as classes. A declared struct belongs to a library.
                    if token == 'class':
                        declared.add(name)
                    i = end
            elif token == '{':
                i = closing(tokens, i)
            i += 1

    try:
        body(tokens, [])
    except Unreadable as error:
        fail(f'{path}:{error.args[0]}', error.args[1])
    return classes, defined, declared


def read_class(path, name, scope, heritage, inner):
    options = inner[2:closing(inner, 1)]
    found = ClassText(name, scope, options)
    found.interface, found.place = inner[0] == 'INTERFACE', f'{path}:{name.line}'
    found.words = {t for t in inner if re.match(r'[A-Z]\w*$', t)}
    if ':' in heritage:
        for part in split(heritage[heritage.index(':') + 1:]):
            plain = [t for t in part if t not in ('public', 'virtual', 'private', 'protected')]
            if 'private' in part:
                continue
            if 'virtual' in part:
                found.interfaces.append(text(plain))
            elif found.base or found.interface:
                if plain != ['Interface']:
                    fail(found.place, f'{name}: inherit the interface {text(plain)} "public virtual"')
            else:
                found.base = text(plain)
    access = 'private'
    for statement in statements(inner):
        if statement[-1] == ':' and len(statement) == 2:
            access = statement[0]
            continue
        try:
            found.members += parse_member(path, found, statement, access)
        except (IndexError, ValueError):
            fail(f'{path}:{statement[0].line}', f"can't read the declaration {text(statement)}")
    return found


def shown_name(member):
    plain = member.name.removesuffix('_')
    return member.marks.get('PROPERTY') or (plain if plain in KEYWORDS else member.name)


def property_of(member):
    if member.marks['PROPERTY']:
        return member.marks['PROPERTY']
    if len(member.params) == 1 and re.match(r'set[A-Z_]', member.name):
        return member.name[3].lower() + member.name[4:]
    return member.name


def type_of_param(param):
    tokens = split(param, '=')[0]
    if tokens[:2] == ['[', '[']:
        tokens = tokens[closing(tokens, 0) + 1:]
    last, before = tokens[-1], [t for t in tokens[:-1] if t != 'const']
    is_named = before and before[-1] != '::' and re.match(r'[A-Za-z_]', last) and last not in TYPE_WORDS
    return text(tokens[:-1] if is_named else tokens)


def params_of(member, with_defaults=False):
    """Returns the parameters with the names p0, p1 and so on."""
    return ', '.join(f'{type_of_param(p)} p{n}' + (' = ' + text(p[p.index('=') + 1:]) if with_defaults and '=' in p else '')
                     for n, p in enumerate(member.params))


def needed(member):
    return sum(1 for p in member.params if '=' not in p)


def ancestors(c, known):
    while c := known.get(c.base):
        yield c


def interfaces_of(c, known):
    for name in c.interfaces:
        if name in known:
            yield from interfaces_of(known[name], known)
            yield known[name]


def is_listed_by_base(c, member, known):
    """Returns whether the record of a base class already contains the operation and its mark. Calling it there runs the
    override, so it needn't be repeated."""
    if 'override' not in member.tail and 'final' not in member.tail:
        return False
    listed = [m for a in ancestors(c, known) for m in a.members
              if m.name == member.name and m.params is not None and len(m.params) == len(member.params)]
    marked = [m for m in listed if mark(m)]
    if mark(member) and marked and mark(member) != mark(marked[0]):
        fail(member.place, f'{c.name}::{member.name} has another mark at {marked[0].place}')
    return bool(marked if mark(member) else listed)


def mark(member):
    """Returns the mark of a member as additional fields of its table entry."""
    for name, argument in member.marks.items():
        if name in ('PROPERTY', 'UNLISTED', 'UNSEEN'):
            continue
        plain = {'INJECT_ID': 'INJECT', 'HANDLES_IN_ORDER': 'HANDLES'}.get(name, name.removesuffix('_AS'))
        return f', "{plain}", "{argument or (shown_name(member) if plain in WIRE_MARKS else "")}"'
    return ''


def constructor(name, member=None):
    params, least = (params_of(member), needed(member)) if member else ('', 0)
    return f'    c.constructor(records::constructor<{name}, void({params}), {least}>());'


def table(entries):
    """Returns the lines of code that add the members to a class."""
    if not entries:
        return []
    return ['    static constexpr Class::Entry members[] = {', *(f'        {{{e}}},' for e in entries), '    };',
            '    c.add(members);']


def operation(owner, name, member):
    """Returns the code that adds an operation to the record."""
    if needed(member) == len(member.params):
        return f'&records::operation<&{owner}::{name}>'
    o, call = ('Object*', f'{owner}::') if member.static else ('Object* o', f'static_cast<{owner}*>(o)->')
    return (f'&records::shortOperation<&{owner}::{name}, {needed(member)}, decltype([]({o}, auto&&... a) '
            f'-> decltype(auto) {{ return {call}{name}(std::forward<decltype(a)>(a)...); }})>')


def describe(path, c, known):
    """Returns the body of X::describe()."""
    entries, lines, seen, properties = [], [], set(), {}
    own = {property_of(m) if 'PROPERTY' in m.marks else m.name for m in c.members if not m.static}
    for m in c.members:
        pointer = f'&{c.name}::{m.name}'
        if 'UNLISTED' in m.marks or (m.params is not None and is_listed_by_base(c, m, known)):
            continue
        if m.params is None:
            if m.type[:2] == ['Constant', '<']:
                lines.append(f'    c.constant([]() -> Object* {{ return {m.name}.ref().get(); }});')
            entries.append(f'"{shown_name(m)}", &records::field<{pointer}>{mark(m)}')
        elif m.name == c.name:
            if m.access == 'public' and 'delete' not in m.tail:
                lines.append(constructor(c.name, m))
        elif 'PROPERTY' in m.marks:
            properties.setdefault(property_of(m), [None, None])[1 if m.params else 0] = m
        elif 'delete' not in m.tail:
            if m.name in seen:
                fail(m.place, f'{c.name}::{m.name} is declared twice; mark one of them with UNLISTED')
            seen.add(m.name)
            # In scripts, a static operation can have the same name as a member of the objects. In C++, it has a "_" at
            # its end then.
            plain = m.name.removesuffix('_')
            shown = plain if m.static and plain in own else shown_name(m)
            entries.append(f'"{shown}", {operation(c.name, m.name, m)}{mark(m)}')
    for name, (getter, setter) in properties.items():
        pair = ', '.join(f'&{c.name}::{m.name}' if m else 'nullptr' for m in (getter, setter))
        entries.append(f'"{name}", &records::property<{pair}>')
    if not c.interface and not any(m.name == c.name for m in c.members):
        lines.append(constructor(c.name))
    return table(entries) + lines


def record(path, c, known):
    base = f'{c.base}::record' if c.base in known else 'nullptr'
    interfaces = ', '.join(f'{i}::record' for i in c.interfaces if i != 'Interface')
    out = [f'const Class& {c.full}::record()', '{',
           f'    static const auto& record = *new Class({{"{c.package}", "{c.name}", {base}, {{{interfaces}}}, describe}});',
           '    return record;', '}']
    described = [] if c.interface else describe(path, c, known)
    out += [f'void {c.full}::describe(Class&{" c" if described else ""})', '{'] + described + ['}']
    if c.interface:
        return out
    out.append(f'const Class& {c.full}::classOf() const {{ return record(); }}')
    fields = [m.name for m in c.members if m.params is None and not m.static and 'UNSEEN' not in m.marks]
    out += [f'void {c.full}::visitReferences(ReferenceVisitor& visitor)', '{',
            f'    static_assert(showsItsFields<{c.base or "Object"}>, "{c.name} extends a class with fields that does not begin with CLASS()");',
            f'    {c.base or "Object"}::visitReferences(visitor);'] + [f'    visitor.visit({f});' for f in fields] + ['}']
    constants = [m for m in c.members if m.type[:2] == ['Constant', '<']]
    for n, m in enumerate(constants):
        out.append(f'constinit Constant<{c.full}> {c.full}::{m.name}{{"{shown_name(m)}", {n}}};')
    if 'scriptable' in c.options:
        out += proxy(path, c, known)
    return out


def proxy(path, c, known):
    """Returns the code of the subclass through which scripts can extend a class."""
    left_out = set(c.options[c.options.index('except') + 1:]) if 'except' in c.options else set()
    operations = {}
    for reflection in ('virtual Value getReflectedProperty(Text name)', 'virtual bool hasReflectedProperty(Text name)',
                       'virtual void setReflectedProperty(Text name, Value value)'):
        member = parse_member(path, c, tokens_of(reflection), 'public')[0]
        operations[(member.name, 1)] = member
    # From the base class down: the first declaration determines whether the operation is a property. The last one
    # determines whether it is final, whether it has a body, and its default values.
    line = [*reversed(list(ancestors(c, known))), c]
    last, with_defaults = {}, {}
    for of in [i for a in line for i in interfaces_of(a, known)] + line:
        for m in of.members:
            if m.params is None or not (m.virtual or 'override' in m.tail or 'final' in m.tail):
                continue
            key = (m.name, len(m.params))
            last[key] = m
            if needed(m) < len(m.params):
                with_defaults[key] = m
            if 'final' in m.tail or (m.access == 'private' and not of.interface) or 'UNLISTED' in m.marks:
                operations.pop(key, None)
            elif key not in operations or 'PROPERTY' in m.marks:
                operations[key] = m
    name = f'{c.name}_SvmSuperClassProxy'
    out = [f'class {name} final : public {c.full}, public virtual ISvmNativeSuperClass {{', 'public:',
           f'    using {c.full}::{c.name};', '    static const Class& record();',
           '    const Class& classOf() const override { return record(); }',
           '    Object* object() const override { return Object::object(); }',
           '    Object* scriptObject() const override { return _overrider.object(); }',
           '    void visitReferences(ReferenceVisitor& visitor) override',
           '    {', f'        {c.full}::visitReferences(visitor);', '        visitor.visit(_overrider);', '    }']
    if ('toString', 0) not in operations:
        out.append('    Text toString() const override { return _overrider ? _overrider->object()->toString() : Object::toString(); }')
    twins, properties = [], {}
    for key, m in operations.items():
        shown = property_of(m) if 'PROPERTY' in m.marks else shown_name(m)
        if shown in left_out or m.name in left_out:
            continue
        result, names = text(m.type), [f'p{n}' for n in range(len(m.params))]
        const = ' const' if 'const' in m.tail else ''
        way = 'overridden' if 'PROPERTY' not in m.marks else 'overriddenSetter' if m.params else 'overriddenGetter'
        kind = '' if way == 'overriddenSetter' else f'<{result}>'
        native = f'{c.full}::{m.name}({", ".join(names)})'
        if last.get(key, m).tail[-2:] == ['=', '0']:
            native = f'raiseNotOverridden<{result}>("{c.name}.{shown}"{"".join(f", {n}" for n in names)})'
        passed = ''.join(f', {n}' for n in names)
        params, full = params_of(m), with_defaults.get(key, m)
        out += [f'    {result} {m.name}({params}){const} override', '    {', f'        static const Text operation = "{shown}";',
                f'        return {way}{kind}(operation, [&]() -> {result} {{ return {native}; }}{passed});', '    }',
                f'    {result} super_{m.name}({params_of(full, with_defaults=True)}){const} {{ return {native}; }}']
        if 'PROPERTY' not in m.marks:
            twins.append(f'"__svm_super_proxy__{shown}", {operation(name, "super_" + m.name, full)}')
        else:
            properties.setdefault(shown, ['nullptr', 'nullptr'])[1 if m.params else 0] = f'&{name}::super_{m.name}'
    twins += [f'"__svm_super_proxy__{shown}", &records::property<{", ".join(pair)}>' for shown, pair in properties.items()]
    out += ['', 'private:', '    static void describe(Class& c);', '};', f'const Class& {name}::record()', '{',
            f'    static const auto& record = *new Class({{"{c.package}", "{name}", {c.full}::record, '
            '{ISvmNativeSuperClass::record}, describe});',
            '    return record;', '}', f'void {name}::describe(Class& c)', '{'] + table(twins)
    constructors = [m for m in c.members if m.name == c.name and m.access == 'public']
    out.append(constructor(name, constructors[0] if constructors else None))
    return out + ['}']


def package_of(root, folder):
    parts = [p for p in folder.split('/') if p and p != '.']
    if os.path.basename(root) == 'src' and parts[:1] == ['client']:
        return '.'.join(parts[1:] if parts[1:2] == ['com'] else ['com', 'orvanta', 'client'] + parts[1:])
    return '.'.join(([] if os.path.basename(root) == 'src' else [os.path.basename(root)]) + parts)


def write(path, lines):
    content = '\n'.join(lines) + '\n'
    os.makedirs(os.path.dirname(path), exist_ok=True)
    if os.path.exists(path):
        with open(path, encoding='utf-8') as file:
            if file.read() == content:
                return
    with open(path, 'w', encoding='utf-8') as file:
        file.write(content)


def files_below(root):
    for folder, folders, names in os.walk(root):
        folders.sort()
        for name in sorted(names):
            if name.endswith(('.h', '.cpp')):
                yield os.path.relpath(folder, root), name


def files_to_read(root, part):
    """Returns the files whose records are written, and those whose classes they can use. Each file is a tuple (tree,
    folder, name)."""
    files = [(root, *file) for file in files_below(root)]
    if os.path.basename(root) != 'src':
        src = os.path.join(os.path.dirname(root), 'src')
        return files, [(src, *file) for file in files_below(src)]
    if not part:
        return files, []
    engine = [(tree, folder, name) for tree, folder, name in files if layers.is_engine(f'{folder}/{name}')]
    return (engine, []) if part == 'engine' else (sorted(set(files) - set(engine)), engine)


def neighbours(headers, depth=1):
    """Divides folders into groups whose records share a file. `headers` has the number of headers of each folder. A new
    header can only change the groups of neighbouring folders, so that the others needn't be compiled again."""
    groups = [[]]
    for _, branch in itertools.groupby(sorted(headers, key=lambda f: f.split('/')), lambda f: f.split('/')[:depth]):
        branch = list(branch)
        count = sum(headers[f] for f in branch)
        if count > HEADERS_TOGETHER and len(branch) > 1:
            groups += [*neighbours({f: headers[f] for f in branch}, depth + 1), []]
        elif count + sum(headers[f] for f in groups[-1]) > HEADERS_TOGETHER:
            groups.append(branch)
        else:
            groups[-1] += branch
    return [group for group in groups if group]


def files_of_records(root, out, own, part):
    """Returns the file that gets the records of each folder. Each folder of the tests has its own file, because the
    benchmarks use some of these files."""
    tree = '' if os.path.basename(root) == 'src' else os.path.basename(root)
    headers = collections.Counter(folder for _, folder, name in own if name.endswith('.h'))
    name = 'engine.classes.cpp' if part == 'engine' else 'classes.cpp'
    return {folder: os.path.normpath(f'{out}/{tree}/{group[0]}/{name}')
            for group in (neighbours(headers) if part else [[f] for f in headers]) for folder in group}


def include_name(root, folder, name):
    path = os.path.normpath(os.path.join(folder, name))
    if os.path.basename(root) != 'src':
        return f'{os.path.basename(root)}/{path}'
    return path[len('client/'):] if path.startswith('client/') else path


class Memory:
    """Remembers what was read from each file, so that the next run only reads the files that have changed."""

    def __init__(self, path):
        self.path, self.now = path, {}
        try:
            with open(path, 'rb') as file:
                self.before = pickle.load(file)
        except (OSError, EOFError, AttributeError, pickle.PickleError):
            self.before = {}

    def parse(self, path):
        stamp = os.stat(path).st_mtime_ns, os.stat(__file__).st_mtime_ns
        if self.before.get(path, [None])[0] != stamp:
            self.before[path] = stamp, pickle.dumps(plain(parse(path)))
        self.now[path] = self.before[path]
        return pickle.loads(self.now[path][1])

    def save(self):
        os.makedirs(os.path.dirname(self.path), exist_ok=True)
        with open(self.path, 'wb') as file:
            pickle.dump(self.now, file)


def plain(thing):
    """Returns a copy without the line numbers of the tokens, which make loading slow."""
    if isinstance(thing, str):
        return sys.intern(str(thing))
    if isinstance(thing, (list, set, tuple)):
        return type(thing)(map(plain, thing))
    if isinstance(thing, dict):
        return {plain(key): plain(value) for key, value in thing.items()}
    if isinstance(thing, (Member, ClassText)):
        thing.__dict__ = plain(thing.__dict__)
    return thing


def main():
    listing = '--list' in sys.argv
    root, out, table, part = ([a for a in sys.argv[1:] if a != '--list'] + [''])[:4]
    root = root.rstrip('/')
    own, below = files_to_read(root, part)
    file_of = files_of_records(root, out, own, part)
    if listing:
        files = {file_of[folder] for _, folder, name in own if name.endswith('.h')
                   and re.search(r'^\s*(CLASS|INTERFACE)\(', open(os.path.join(root, folder, name), encoding='utf-8').read(), re.M)}
        print(';'.join([*sorted(files), f'{out}/{table}.cpp']))
        return
    home, known, parsed, only_declared = {}, {}, [], set()
    memory, wanted = Memory(f'{out}/{table}.parsed'), set(own)
    for tree, folder, name in [file for file in below if file[2].endswith('.h')] + own:
        path = os.path.join(tree, folder, name)
        classes, defined, declared = memory.parse(path)
        if name.endswith('.h'):
            for d in defined:
                home[d] = include_name(tree, folder, name)
            only_declared |= declared
        for c in classes:
            if name.endswith('.h') and c.name in known and known[c.name].place.partition(':')[0].endswith('.h'):
                fail(c.place, f'there is a class {c.name} at {known[c.name].place} already')
            known[c.name] = c
        if classes and (tree, folder, name) in wanted:
            parsed.append((folder, name, path, classes))
    memory.save()
    files, listed = {}, []
    for folder, name, path, classes in parsed:
        package = package_of(root, folder)
        lines = []
        for c in classes:
            c.package = f'{package}.{c.options[1]}' if c.options[:1] == ['in'] else package
            lines += ['', *record(path, c, known)]
        if name.endswith('.cpp'):
            write(f'{out}/{include_name(root, folder, name)[:-4]}.classes.h', lines)
            continue
        includes = {include_name(root, folder, name)} | {home[w] for c in classes for w in c.words if w in home}
        before = files.setdefault(file_of[folder], (set(), []))
        before[0].update(includes)
        before[1].extend(lines)
        for c in classes:
            # Each record has its own function, so that the list of all classes needs none of their headers.
            proxies = [f'{c.name}_SvmSuperClassProxy'] if 'scriptable' in c.options else []
            for simple, full in [(c.name, c.full), *zip(proxies, proxies)]:
                listed.append((f'{c.package}.{simple}', f'{simple}_record'))
                before[1].append(f'const Class& {simple}_record() {{ return {full}::record(); }}')
    for file, (includes, lines) in files.items():
        # References to a class that is declared, but not defined anywhere, can only be null.
        mentions = {w: c for f, _, _, classes in parsed if file_of.get(f) == file for c in classes for w in c.words}
        missing = sorted(mentions.keys() & (only_declared - set(home)))
        if missing and part == 'engine':
            fail(mentions[missing[0]].place, f'this class of the engine uses {missing[0]}, which is not in the engine')
        missing = [f'class {w} : public Object {{}};' for w in missing]
        write(file, [f'#include "{i}"' for i in sorted(includes)] + missing + lines)
    lines = ['#include "runtime/Runtime.h"'] + [f'const Class& {r}();' for _, r in listed]
    if not listed:
        lines += [f'Class::List {table}() {{ return {{}}; }}']
        write(f'{out}/{table}.cpp', lines)
        return
    lines += [f'Class::List {table}()', '{', '    static constexpr std::pair<const char*, const Class& (*)()> all[] = {']
    lines += [f'        {{"{n}", {r}}},' for n, r in listed]
    write(f'{out}/{table}.cpp', lines + ['    };', '    return all;', '}'])


main()
