import type { DateRange } from '@/lib/dates';
import { chooseRecordFilter } from '@/views/transactions';

/** Undefined when the days stay as they are. */
export async function chooseDays(present: DateRange): Promise<DateRange | undefined> {
  const chosen = await chooseRecordFilter({ present: { ...present, coin: '', kind: '' } });
  return chosen && { start: chosen.start, end: chosen.end };
}
