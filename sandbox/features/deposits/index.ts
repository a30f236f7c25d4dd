import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { addFundDetailsSource } from '../records/fundDetails';
import { depositAddressText, getDepositAddress } from './addresses';
import { beginDeposit, confirmDeposits, depositDetails } from './Deposit';
import { manyPaymentsScenario } from './manyPaymentsScenario';
import {
  defaultAddress,
  receivingQrCode,
  setDefaultAddress,
  setReceivingCoin,
} from './receivingSettings';

const QR_CODE_PATH = '/spot/api/inner-transfer-qrcode';

/** Deposits over blockchain networks, and QR codes for payments from other users. */
export const deposits: SandboxFeature = {
  begin: (exchange) => addFundDetailsSource(exchange, depositDetails),
  everySecond: confirmDeposits,
  routes: [
    forSignedIn('POST', '/spot/api/finance/get_charge_addressV2', getDepositAddress),
    forSignedIn('POST', '/spot/api/addr/share_charge_address_v2', depositAddressText),
    forSignedIn('POST', `${QR_CODE_PATH}/get-qrCode`, receivingQrCode),
    forSignedIn('POST', `${QR_CODE_PATH}/set-coinSymbol`, setReceivingCoin),
    forSignedIn('POST', `${QR_CODE_PATH}/get-transfer-setting`, defaultAddress),
    forSignedIn('POST', `${QR_CODE_PATH}/set-transfer-setting`, setDefaultAddress),
  ],
  scenarios: [
    {
      name: 'deposit',
      about:
        'Deposits coins to an account: { "email": "demo@tembix.test", "coin": "USDT", "network": "TRC20", "amount": "25" }.',
      begin: beginDeposit,
    },
    manyPaymentsScenario,
  ],
};
