import { fetchFundRecords } from '@/data/fundRecords';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';

interface PlacedWithdrawal {
  readonly id: number;
  readonly coin: string;
  /** When it was placed, in milliseconds: its record is found by the day. */
  readonly time: number;
}

/** Takes back a withdrawal that still waits: `sendAndTell(cancelWithdrawal(…), words)`. */
export const cancelWithdrawal = ({ id, coin, time }: PlacedWithdrawal): Action<unknown> => ({
  key: `cancelWithdrawal ${id}`,
  path: '/spot/api/finance/cancel_withdraw',
  body: { withdrawId: String(id) },
  read: anything,
  async find() {
    const day = new Date(time);
    const filter = { kind: 'withdrawalRecord', coin, start: day, end: day } as const;
    const { records } = await fetchFundRecords(filter, { size: 100 });
    return records.some((record) => record.id === id && record.status === 'canceled');
  },
});
