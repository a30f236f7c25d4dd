import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { tellFundDetails } from '../records/fundDetails';
import { chargeAddress, shareAddress } from './addresses';
import { beginDeposit, confirmDeposits, depositDetails } from './incoming';
import { manyPayments } from './manyPayments';
import { receivingCode, setReceivingCoin, setUsualAddress, usualAddress } from './receiving';

const CODE = '/spot/api/inner-transfer-qrcode';

/** Coins that come in, and where they are sent to. */
export const deposits: SandboxFeature = {
  begin: (exchange) => tellFundDetails(exchange, depositDetails),
  everySecond: confirmDeposits,
  routes: [
    forSignedIn('POST', '/spot/api/finance/get_charge_addressV2', chargeAddress),
    forSignedIn('POST', '/spot/api/addr/share_charge_address_v2', shareAddress),
    forSignedIn('POST', `${CODE}/get-qrCode`, receivingCode),
    forSignedIn('POST', `${CODE}/set-coinSymbol`, setReceivingCoin),
    forSignedIn('POST', `${CODE}/get-transfer-setting`, usualAddress),
    forSignedIn('POST', `${CODE}/set-transfer-setting`, setUsualAddress),
  ],
  scenarios: [
    {
      name: 'deposit',
      about:
        'Deposits coins to an account: { "email": "demo@tembix.test", "coin": "USDT", "network": "TRC20", "amount": "25" }.',
      begin: beginDeposit,
    },
    manyPayments,
  ],
};
