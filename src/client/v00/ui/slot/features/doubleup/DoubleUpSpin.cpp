/*
 * Creates the failure response on first use and shares it, so that callers can recognise it by
 * comparing references.
 */
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"

Ref<DoubleUpSpinResponse> DoubleUpSpinResponse::RPC_ERROR()
{
    if (!_rpcError) {
        _rpcError = make<DoubleUpSpinResponse>();
        _rpcError->winSoFar = _rpcError->userBalance = NaN;
    }
    return _rpcError;
}
