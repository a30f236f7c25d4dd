import { ACCOUNTS } from '@/data/assets/accounts';
import type { Action } from '@/data/sending';
import type { AccountKind } from '@/lib/accountKinds';
import { anything } from '@/lib/read';
import { sentAmount } from '@/lib/transfers';
import type { Transfer } from './Transfer';
import { findTransfer } from './transfer.lookUp';

const codeOf = (account: AccountKind) => ACCOUNTS[account].transfers?.code ?? account;

/** Moves funds between the user's own accounts: `useSendTransfer` of views/transfers sends it. */
export const transfer = (wanted: Transfer): Action<unknown> => ({
  // A lost one holds up neither the way back nor other accounts.
  key: `transfer ${wanted.coin} ${wanted.from} ${wanted.to}`,
  path: '/spot/api/contract/co_transfer',
  body: {
    transferType: `${codeOf(wanted.from)}_to_${codeOf(wanted.to)}`,
    coinSymbol: wanted.coin,
    amount: sentAmount(wanted.amount, wanted.from).toNumber(),
  },
  read: anything,
  find: findTransfer(wanted),
});
