import { forSignedIn } from '../../http/route';
import { tellFundDetails } from '../assets/fundDetails';
import type { SandboxFeature } from '../Feature';
import { chargeAddress, shareAddress } from './addresses';
import { beginDeposit, confirmDeposits, depositDetails } from './incoming';
import { manyPayments } from './manyPayments';
import { networkRoutes, pauseNetwork } from './openNetworks';
import { paymentList } from './paymentLists';
import { receivingCode, setReceivingCoin, setUsualAddress, usualAddress } from './receiving';

const CODE = '/spot/api/inner-transfer-qrcode';

/** Coins that come in, and where they are sent to. */
export const deposits: SandboxFeature = {
  begin: (exchange) => tellFundDetails(exchange, depositDetails),
  everySecond: confirmDeposits,
  routes: [
    ...networkRoutes,
    forSignedIn('POST', '/spot/api/finance/get_charge_addressV2', chargeAddress),
    forSignedIn('POST', '/spot/api/addr/share_charge_address_v2', shareAddress),
    forSignedIn('POST', `${CODE}/get-qrCode`, receivingCode),
    forSignedIn('POST', `${CODE}/set-coinSymbol`, setReceivingCoin),
    forSignedIn('POST', `${CODE}/get-transfer-setting`, usualAddress),
    forSignedIn('POST', `${CODE}/set-transfer-setting`, setUsualAddress),
    forSignedIn('POST', '/spot/api/record/new_deposit_list', paymentList('deposit')),
    forSignedIn('POST', '/spot/api/record/new_withdraw_list', paymentList('withdraw')),
  ],
  scenarios: [
    {
      name: 'paused network',
      about:
        'A network is closed: { "way": "deposit", "coin": "USDT", "network": "TRC20" }; without "network" all of the coin.',
      begin: pauseNetwork,
    },
    {
      name: 'deposit',
      about:
        'Coins come in over a network: { "email": "demo@tembix.test", "coin": "USDT", "network": "TRC20", "amount": "25" }.',
      begin: beginDeposit,
    },
    manyPayments,
  ],
};
