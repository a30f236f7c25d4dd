import type { Action } from '@/data/sending';
import { formatDate } from '@/lib/dates';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';
import {
  anything,
  decimalText,
  integer,
  lenientList,
  optional,
  record,
  textForm,
} from '@/lib/read';
import { dataOrThrow, post, serverNowMs } from '@/net/http';

/** The exchange's names of the user's accounts: "wallet" is spot, "contract" futures. */
export type TransferAccount = 'wallet' | 'contract' | 'earn';

interface Transfer {
  readonly from: TransferAccount;
  readonly to: TransferAccount;
  readonly coin: string;
  /** Plain decimal text. */
  readonly amount: string;
}

const DAY = 24 * 60 * 60 * 1000;

const readRecords = record({
  records: optional(
    lenientList(
      record({
        id: textForm,
        /** What leaves the spot account has a minus sign. */
        changeAmount: decimalText,
        changeTimestamp: integer,
      }),
    ),
    [],
  ),
});

/** The exchange takes it as a number only, which is exact to fifteen digits: never more than there is. */
const sentAmount = (amount: string) =>
  toDecimalOrZero(amount).toSignificantDigits(15, Decimal.ROUND_DOWN);

/** Transfers are told by the records of the spot account, which they lead to or from. */
async function findTransfer({ from, to, coin, amount }: Transfer, since: number) {
  // Days only, and the exchange's may have begun earlier or later than the device's.
  const day = (time: number) => formatDate(time, 'yyyy-MM-dd');
  const body = {
    pageNum: 1,
    pageSize: 20,
    coinSymbol: coin,
    recordType: from === 'earn' || to === 'earn' ? 'EX_TRANSFER' : 'CO_TRANSFER',
    startTime: day(since - DAY),
    endTime: day(serverNowMs() + DAY),
  };
  const { records } = dataOrThrow(
    await post('/spot/api/user/assets/spot/getRecordList', { body, read: readRecords }),
  );
  const change = sentAmount(amount).times(from === 'wallet' ? -1 : 1);
  return records
    .filter(
      ({ changeAmount, changeTimestamp }) =>
        changeTimestamp >= since && change.eq(toDecimalOrZero(changeAmount)),
    )
    .map(({ id }) => id);
}

/** Moves funds between the user's own accounts: `sendAndTell(transfer({ … }), words)`. */
export const transfer = (wanted: Transfer): Action<unknown> => ({
  key: 'transfer',
  path: '/spot/api/contract/co_transfer',
  body: {
    transferType: `${wanted.from}_to_${wanted.to}`,
    coinSymbol: wanted.coin,
    amount: sentAmount(wanted.amount).toNumber(),
  },
  read: anything,
  find: (since) => findTransfer(wanted, since),
});
