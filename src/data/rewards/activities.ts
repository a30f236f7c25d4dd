import { listOrNone, recordPages } from '@/data/paging';
import { idOrEmpty, integerOrNull, record, textOrEmpty, textOrNull, timeOrZero } from '@/lib/read';

const readActivity = record({
  id: textOrNull,
  /** By this its page knows it. */
  acId: textOrEmpty,
  activityType: textOrEmpty,
  title: textOrEmpty,
  /** 0 where there is none. */
  activityStartTime: timeOrZero,
  activityEndTime: timeOrZero,
  status: integerOrNull,
});

/** A trading competition and the like, under the exchange's own names. */
export type Activity = ReturnType<typeof readActivity>;

const activityId = ({ id, acId, title }: Activity) => idOrEmpty(id) || `${acId} ${title}`;

export const activityPages = recordPages({
  queryKey: ['activities'],
  idOf: activityId,
  path: '/benefit/ac-center/get-acs',
  ask: ({ page, size }) => ({ body: { currentPage: page, pageSize: size, status: null } }),
  list: 'items',
  unfold: listOrNone('items'),
  count: 'totalNum',
  read: readActivity,
  // Here the exchange repeats itself.
  arrange: (activities) => {
    const ids = activities.map(activityId);
    return activities.filter((_, index) => ids.indexOf(ids[index] ?? '') === index);
  },
});

export type ActivityState = 'toCome' | 'running' | 'over';

const STATES: readonly (ActivityState | undefined)[] = [undefined, 'toCome', 'running', 'over'];

/** Where the exchange doesn't say, the times do. */
export function activityState(activity: Activity, now: number): ActivityState {
  const { status, activityStartTime: start, activityEndTime: end } = activity;
  const told = STATES[status ?? 0];
  if (told) return told;
  if (start && now < start) return 'toCome';
  return end && now >= end ? 'over' : 'running';
}
