import { textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { savedRecords } from '../addressBook/savedAddresses';
import { findNetwork } from '../deposits/addresses';
import { networkFee } from './fees';

/**
 * `POST …/cost/GetcostV3 {"symbol": "USDTERC20"}`, the `name` of a network. A coin's own name stands
 * for its first one.
 */
export function costs({ exchange, account, body }: SignedInCall) {
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const fee = networkFee(coin, network.mainChainName).toString();
  return {
    feeMin: fee,
    feeMax: fee,
    defaultFee: fee,
    mainChainNameTip: network.mainChainName,
    withdraw_min: network.withdrawMin,
    withdraw_max: network.withdrawMax,
    userWithdrawAddrList: savedRecords(exchange, account, coin.name),
  };
}
