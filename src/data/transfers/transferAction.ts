import { ACCOUNTS } from '@/data/assets/accounts';
import type { Action } from '@/data/sending';
import type { AccountKind } from '@/lib/accountKinds';
import { anything } from '@/lib/read';
import { roundTransferAmount } from '@/lib/transfers';
import type { Transfer } from './Transfer';
import { transferLookUp } from './transfer.lookUp';

const codeOf = (account: AccountKind) => ACCOUNTS[account].transfers?.code ?? account;

/**
 * Returns the action that moves funds between the user's own accounts. Send it with
 * `useSendTransfer`.
 */
export const transferAction = (transfer: Transfer): Action<unknown> => ({
  // A transfer with a missing response blocks neither the opposite direction nor other accounts.
  key: `transfer ${transfer.coin} ${transfer.from} ${transfer.to}`,
  path: '/spot/api/contract/co_transfer',
  body: {
    transferType: `${codeOf(transfer.from)}_to_${codeOf(transfer.to)}`,
    coinSymbol: transfer.coin,
    amount: roundTransferAmount(transfer.amount, transfer.from).toNumber(),
  },
  read: anything,
  lookUp: transferLookUp(transfer),
});
