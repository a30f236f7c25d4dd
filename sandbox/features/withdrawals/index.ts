import { optionalText } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { addFundDetailsSource } from '../records/fundDetails';
import { dailyAllowance } from './allowance';
import { type ChangedSecuritySetting, checkWithdrawalsNotLocked, lockWithdrawals } from './lock';
import { networkCosts } from './networkCosts';
import {
  advanceOutgoingPayments,
  cancelOutgoingPayment,
  findOutgoingPayment,
  setWithdrawalResult,
} from './outgoingPayments';
import { payUser, withdraw } from './paymentRequests';
import { quickWithdrawalOf, quickWithdrawalResponse } from './quickWithdrawal';
import { detailRecord, paymentFundDetails } from './records';

/** Kinds of recipients, by the request field that contains the ID of the payment. */
const RECIPIENT_KINDS = { withdrawId: 'target', innerTransferId: 'payee' } as const;

const readPayment = (
  { exchange, account, body }: SignedInCall,
  idField: keyof typeof RECIPIENT_KINDS,
) => findOutgoingPayment(exchange, account, String(body[idField] ?? ''), RECIPIENT_KINDS[idField]);

const detail = (idField: keyof typeof RECIPIENT_KINDS) => (call: SignedInCall) =>
  detailRecord(readPayment(call, idField));

const cancel = (idField: keyof typeof RECIPIENT_KINDS) => (call: SignedInCall) => {
  cancelOutgoingPayment(call.exchange, call.account, readPayment(call, idField));
  return null;
};

const scenarios: readonly Scenario[] = [
  {
    name: 'withdrawals',
    about:
      'Sets how all withdrawals end: { "end": "refused" }. Other values: "failed", "waiting", "done".',
    begin: setWithdrawalResult,
  },
  {
    name: 'withdrawals paused',
    about:
      'Locks the withdrawals of an account for a day, as after a change of its "password", "email", "phone" or "authenticator": { "proof": "password", "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const changedSetting = (optionalText(options, 'proof') ??
        'password') as ChangedSecuritySetting;
      lockWithdrawals(exchange, accountFromOptions(exchange, options), changedSetting);
    },
  },
  {
    name: 'quick withdrawal',
    about:
      'An account can send small amounts to trusted addresses and users without verification: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      quickWithdrawalOf(exchange, accountFromOptions(exchange, options)).isOn = true;
    },
  },
];

/** Withdrawals to outside addresses, and payments to other users. */
export const withdrawals: SandboxFeature = {
  begin: (exchange) => addFundDetailsSource(exchange, paymentFundDetails),
  everySecond: advanceOutgoingPayments,
  scenarios,
  routes: [
    forSignedIn('POST', '/spot/api/cost/GetcostV3', networkCosts),
    forSignedIn('POST', '/spot/api/sumsub/get_equity', dailyAllowance),
    forSignedIn('POST', '/spot/api/finance/check_user_withdraw_locked', (call) => {
      checkWithdrawalsNotLocked(call.exchange, call.account);
      return null;
    }),
    forSignedIn('GET', '/web/api/v1/withdraw/config/get_fast_withdraw', ({ exchange, account }) =>
      quickWithdrawalResponse(exchange, account),
    ),
    forSignedIn('POST', '/spot/api/finance/do_withdraw_v3', withdraw),
    forSignedIn('POST', '/spot/api/finance/withdraw_detail', detail('withdrawId')),
    forSignedIn('POST', '/spot/api/finance/cancel_withdraw', cancel('withdrawId')),
    forSignedIn('POST', '/spot/api/inner_transfer/do_withdraw', payUser),
    forSignedIn('POST', '/spot/api/inner_transfer/detail', detail('innerTransferId')),
    forSignedIn('POST', '/spot/api/inner_transfer/cancel_withdraw', cancel('innerTransferId')),
  ],
};
