/*
 * Opens a sheet with the offered intervals in groups and hands back the picked one, without
 * storing it. It is a plain function and can't use hooks, so its texts come from l10nTranslate.
 */
import { l10nTranslate } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import type { TimeBar } from '@/ui-kit/chart';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/**
 * Keys are sorted by their ending, and upper and lower case differ: `1m` falls into the first
 * group, `1M` into the last. `Time` has no such ending and is named explicitly. A key that fits no
 * group isn't offered.
 */
const GROUPS = [
  { title: 'market_timeSpanMinute', holds: (key: string) => key === 'Time' || key.endsWith('m') },
  { title: 'market_timeSpanHour', holds: (key: string) => key.endsWith('H') },
  { title: 'market_timeSpanOther', holds: (key: string) => /[DWM]$/.test(key) },
] as const;

/** Offers all intervals in groups. Undefined when the present one stays. */
export const pickInterval = (intervals: readonly TimeBar[], present: TimeBar) =>
  openSheet<TimeBar>({
    title: l10nTranslate('kline_interval'),
    content: (close) => (
      <div data-testid="kline_time_selector" className="space-y-4">
        {GROUPS.map(({ title, holds }) => (
          <section key={title}>
            <h3 className="mb-2 text-12 text-tertiary">{l10nTranslate(title)}</h3>
            <div className="grid grid-cols-4 gap-3">
              {intervals
                .filter(({ key }) => holds(key))
                .map((interval) => (
                  <Choice
                    key={interval.key}
                    chosen={interval.key === present.key}
                    onClick={() => close(interval)}
                    className="h-10 truncate rounded-lg border px-1 text-14"
                  >
                    {interval.showName}
                  </Choice>
                ))}
            </div>
          </section>
        ))}
      </div>
    ),
  });
