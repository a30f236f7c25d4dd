import type { OrderBookLevel } from '@/data/markets';
import { BookLevel, type BookLook } from './BookLevel';

export interface BookSideProps extends BookLook {
  readonly levels: readonly OrderBookLevel[];
  /** Those without a level are blank. */
  readonly rows: number;
  /** The best price stands at the bottom, next to the other side. */
  readonly upwards?: boolean;
}

/** The best levels of one side of an order book. */
export function BookSide({ levels, rows, upwards = false, ...look }: BookSideProps) {
  const shown = levels.slice(0, rows);
  const largest = Math.max(...shown.map(([, quantity]) => Number(quantity)));
  return (
    <ol
      dir="ltr"
      className={`flex min-w-0 flex-1 tabular-nums ${upwards ? 'flex-col-reverse' : 'flex-col'}`}
    >
      {Array.from({ length: rows }, (_, place) => (
        // A level has no other identity than its place: the best, the second best …
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        <li key={place} className="flex h-7 min-h-0">
          <BookLevel {...look} level={shown[place]} largest={largest} />
        </li>
      ))}
    </ol>
  );
}
