/*
 * Lists activities page by page, each with a tag for its state and, where there is something to
 * tell, a line about its start or end. Both are computed during rendering from the same server
 * time, rounded down to the minute. The clock is read every second, but it causes a new render
 * only when the minute changes.
 */
import { useSyncExternalStore } from 'react';
import { usePagedList } from '@/data/paging';
import {
  type Activity,
  type ActivityState,
  activitiesQuery,
  activityState,
  activityUrl,
} from '@/data/rewards';
import { countdownParts, formatDate, MINUTE } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import { l10nTranslate, useText } from '@/texts';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag, type TagTone } from '@/ui-kit/Tag/Tag';

/**
 * A running activity with this many days or more left shows no countdown.
 */
const MAX_COUNTDOWN_DAYS = 10;

const STATE_TAGS: Readonly<Record<ActivityState, readonly [text: string, tone: TagTone]>> = {
  upcoming: ['trade_activityStatusNotStarted', 'accent'],
  running: ['trade_activityStatusOngoing', 'success'],
  over: ['trade_activityStatusEnded', 'neutral'],
};

/**
 * The snapshot must stay equal between changes, as `useSyncExternalStore` renders again whenever
 * it differs. Raw milliseconds would differ at nearly every call.
 */
const currentMinute = () => Math.floor(serverNowMs() / MINUTE) * MINUTE;

/**
 * Smaller units are dropped: 2 days, 3 hours and 40 minutes gives days and hours, 3 hours and 40
 * minutes gives just the 3 hours, and minutes appear only in the last hour.
 */
function formatRemainingTime(milliseconds: number): string {
  const { days, hours, minutes } = countdownParts(milliseconds);
  if (days > 0) return l10nTranslate('trade_activityCountdownDaysHours', { days, hours });
  return hours > 0
    ? l10nTranslate('trade_activityCountdownHours', { hours })
    : l10nTranslate('trade_activityCountdownMinutes', { minutes });
}

/**
 * Returns an empty string if there is nothing to tell, and the list then omits the line. A start
 * or end that is missing or 0 counts as unknown.
 */
function formatTiming(activity: Activity, state: ActivityState, now: number): string {
  const { activityStartTime: start, activityEndTime: end } = activity;
  if (state === 'upcoming' && start && start > now) {
    return l10nTranslate('trade_activityStartsIn', { time: formatRemainingTime(start - now) });
  }
  // With 9 days and 23 hours left the countdown appears; with exactly 10 days it doesn't.
  if (
    state === 'running' &&
    end &&
    end > now &&
    countdownParts(end - now).days < MAX_COUNTDOWN_DAYS
  ) {
    return l10nTranslate('trade_activityEndsIn', { time: formatRemainingTime(end - now) });
  }
  // Running activities with a distant or unknown end also get here, and so do upcoming ones
  // without a future start. They have no text.
  if (state !== 'over' || !end) return '';
  return l10nTranslate('trade_activityEndedOn', { date: formatDate(end, 'yyyy-MM-dd') });
}

/**
 * List of competitions and other activities. A tap calls `onOpen` and then opens the page of the
 * activity.
 */
export function ActivityList({ onOpen }: { readonly onOpen: () => void }) {
  const t = useText();
  const now = useSyncExternalStore(onEverySecond, currentMinute);
  return (
    <PagedItems
      {...usePagedList(activitiesQuery)}
      rowHeight={76}
      gap={10}
      renderItem={(activity) => {
        // Uses the same `now` as the timing below, so that the tag and the text can't disagree
        // about the time.
        const state = activityState(activity, now);
        const [text, tone] = STATE_TAGS[state];
        const timing = formatTiming(activity, state, now);
        return (
          <PressableSurface
            className="w-full rounded-xl bg-fill p-3 text-start"
            onClick={() => {
              onOpen();
              dispatchDeepLink(activityUrl(activity));
            }}
          >
            <span className="flex items-start gap-3">
              <span className="min-w-0 flex-1">
                <span className="block font-medium text-14">{activity.title || '--'}</span>
                {timing && (
                  <span
                    className={`mt-1 block text-12 ${state === 'over' ? 'text-tertiary' : 'text-accent'}`}
                  >
                    {timing}
                  </span>
                )}
              </span>
              <Tag tone={tone}>{t(text)}</Tag>
            </span>
          </PressableSurface>
        );
      }}
    />
  );
}
