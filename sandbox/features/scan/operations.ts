import { Decimal } from '@/lib/decimal';
import { badParameter, integerField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { readPayee } from '../addressBook/payees';
import { redeemPasskeyToken } from '../security/passkeys/webAuthn';
import { defineExchangeState } from '../state';
import { checkWithdrawalsNotLocked } from '../withdrawals/lock';
import { createOutgoingPayment } from '../withdrawals/outgoingPayments';
import { checkFunds } from '../withdrawals/paymentRequests';

const PREFIX = 'biometric_verification_';

interface Operation {
  readonly uid: string;
  /** 0: payment to another user. 1: withdrawal to an external address. */
  readonly operationType: 0 | 1;
  readonly paymentAccount: string | null;
  readonly linkAddr: string | null;
  readonly transferNetwork: string | null;
  readonly symbol: string;
  readonly amount: string;
  /** Fee, in the coin `symbol`. */
  readonly free: string;
}

const shared = { uid: '10000001', symbol: 'USDT' } as const;

/**
 * Payments that the demo account has started in a browser. They wait until the user confirms or
 * rejects them in the app.
 */
const pendingOperationsOf = defineExchangeState(
  'scanned operations',
  () =>
    new Map<string, Operation>([
      [
        'transfer',
        {
          ...shared,
          operationType: 0,
          paymentAccount: 'second@tembix.test',
          linkAddr: null,
          transferNetwork: null,
          amount: '25.5',
          free: '0',
        },
      ],
      [
        'withdraw',
        {
          ...shared,
          operationType: 1,
          paymentAccount: null,
          linkAddr: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
          transferNetwork: 'TRC20',
          amount: '100',
          free: '1',
        },
      ],
    ]),
);

function findOperation({ exchange, account }: SignedInCall, id: string): Operation {
  const operation = pendingOperationsOf(exchange).get(id);
  if (operation?.uid !== account.uid) throw refusals.scannedCodeExpired();
  return operation;
}

export const scannedOperation = (call: SignedInCall, code: string) => ({
  ...findOperation(call, code.startsWith(PREFIX) ? code.slice(PREFIX.length) : ''),
  width: 0,
  height: 0,
});

function sendPayment(call: SignedInCall, operation: Operation) {
  const { symbol: coin, linkAddr, transferNetwork, paymentAccount } = operation;
  const to = linkAddr
    ? { target: { coin, network: transferNetwork ?? '', address: linkAddr, memo: '' } }
    : { payee: readPayee(call, paymentAccount ?? '') };
  const [amount, fee] = [new Decimal(operation.amount), new Decimal(operation.free)];
  checkFunds(call, coin, amount.plus(fee));
  createOutgoingPayment(call.exchange, call.account, {
    coin,
    to,
    amount,
    fee,
    wasVerified: true,
    remark: '',
  });
}

export function confirmOrRejectOperation(call: SignedInCall) {
  const { exchange, account, body } = call;
  if (integerField(body, 'uid') !== Number(account.uid)) throw badParameter('uid');
  const id = textField(body, 'scanAuthId');
  const operation = findOperation(call, id);
  if (body.authResult === true) {
    checkWithdrawalsNotLocked(exchange, account);
    if (redeemPasskeyToken(exchange, textField(body, 'passKeyToken')) !== account) {
      throw badParameter('passKeyToken');
    }
    sendPayment(call, operation);
  }
  pendingOperationsOf(exchange).delete(id);
  return true;
}
