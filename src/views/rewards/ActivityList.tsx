import { useSyncExternalStore } from 'react';
import { usePagedList } from '@/data/paging';
import {
  type Activity,
  type ActivityState,
  activitiesQuery,
  activityAddress,
  activityState,
} from '@/data/rewards';
import { countdownParts, formatDate, MINUTE } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import { l10nTranslate, useText } from '@/texts';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag, type TagTone } from '@/ui-kit/Tag/Tag';

const SOON = 10;

const LOOKS: Readonly<Record<ActivityState, readonly [text: string, tone: TagTone]>> = {
  toCome: ['trade_activityStatusNotStarted', 'accent'],
  running: ['trade_activityStatusOngoing', 'success'],
  over: ['trade_activityStatusEnded', 'neutral'],
};

const thisMinute = () => Math.floor(serverNowMs() / MINUTE) * MINUTE;

function timeLeft(milliseconds: number): string {
  const { days, hours, minutes } = countdownParts(milliseconds);
  if (days > 0) return l10nTranslate('trade_activityCountdownDaysHours', { days, hours });
  return hours > 0
    ? l10nTranslate('trade_activityCountdownHours', { hours })
    : l10nTranslate('trade_activityCountdownMinutes', { minutes });
}

function timeLine(activity: Activity, state: ActivityState, now: number): string {
  const { activityStartTime: start, activityEndTime: end } = activity;
  if (state === 'toCome' && start && start > now) {
    return l10nTranslate('trade_activityStartsIn', { time: timeLeft(start - now) });
  }
  if (state === 'running' && end && end > now && countdownParts(end - now).days < SOON) {
    return l10nTranslate('trade_activityEndsIn', { time: timeLeft(end - now) });
  }
  if (state !== 'over' || !end) return '';
  return l10nTranslate('trade_activityEndedOn', { date: formatDate(end, 'yyyy-MM-dd') });
}

/**
 * List of competitions and other activities. A tap calls `onOpen` and then opens the page of the
 * activity.
 */
export function ActivityList({ onOpen }: { readonly onOpen: () => void }) {
  const t = useText();
  const now = useSyncExternalStore(onEverySecond, thisMinute);
  return (
    <PagedItems
      {...usePagedList(activitiesQuery)}
      rowHeight={76}
      gap={10}
      renderItem={(activity) => {
        const state = activityState(activity, now);
        const [text, tone] = LOOKS[state];
        const line = timeLine(activity, state, now);
        return (
          <PressableSurface
            className="w-full rounded-xl bg-fill p-3 text-start"
            onClick={() => {
              onOpen();
              dispatchDeepLink(activityAddress(activity));
            }}
          >
            <span className="flex items-start gap-3">
              <span className="min-w-0 flex-1">
                <span className="block font-medium text-14">{activity.title || '--'}</span>
                {line && (
                  <span
                    className={`mt-1 block text-12 ${state === 'over' ? 'text-tertiary' : 'text-accent'}`}
                  >
                    {line}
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
