import { inLanguage, type ServerText } from '../../http/inLanguage';
import { textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { savedAddressRecords } from '../addressBook/savedAddresses';
import { findNetwork } from '../deposits/addresses';
import { networkFee } from './fees';

const MEMO_REQUIRED = 2;
const MEMO_TIP: ServerText = {
  en: 'Coins that arrive without the recipient’s memo can be lost',
  zh: '缺少收款方的标签，到账的币可能丢失',
};

/**
 * `POST …/cost/GetcostV3 {"symbol": "USDTERC20"}`: `symbol` is the `name` of a network. The first
 * network of a coin has the same name as the coin.
 */
export function networkCosts(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { coin, network } = findNetwork(exchange, textField(body, 'symbol'));
  const fee = networkFee(coin, network.mainChainName).toString();
  return {
    feeMin: fee,
    feeMax: fee,
    defaultFee: fee,
    mainChainNameTip: network.tagType === MEMO_REQUIRED ? inLanguage(call, MEMO_TIP) : '',
    withdraw_min: network.withdrawMin,
    withdraw_max: network.withdrawMax,
    userWithdrawAddrList: savedAddressRecords(exchange, account, coin.name),
  };
}
