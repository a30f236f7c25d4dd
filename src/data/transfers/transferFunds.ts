import { anything } from '@/lib/read';
import { post } from '@/net/http';

/** The exchange's names of the user's accounts: "wallet" is spot, "contract" futures. */
export type TransferAccount = 'wallet' | 'contract' | 'earn';

interface Transfer {
  readonly from: TransferAccount;
  readonly to: TransferAccount;
  readonly coin: string;
  /** Plain decimal text. */
  readonly amount: string;
}

/** Moves funds between the user's own accounts. */
export const transferFunds = ({ from, to, coin, amount }: Transfer) =>
  post('/spot/api/contract/co_transfer', {
    // The exchange takes this amount as a number only.
    body: { transferType: `${from}_to_${to}`, coinSymbol: coin, amount: Number(amount) },
    read: anything,
  });
