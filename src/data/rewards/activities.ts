import { listOrEmpty, pagedRecordsQuery } from '@/data/paging';
import { idOrEmpty, integerOrNull, record, textOrEmpty, textOrNull, timeOrZero } from '@/lib/read';

const readActivity = record({
  id: textOrNull,
  /** Identifies the activity in the URL of its web page. */
  acId: textOrEmpty,
  activityType: textOrEmpty,
  title: textOrEmpty,
  /** 0 if not set. */
  activityStartTime: timeOrZero,
  activityEndTime: timeOrZero,
  status: integerOrNull,
});

/** Trading competition or similar event, with the exchange's own field names. */
export type Activity = ReturnType<typeof readActivity>;

const activityId = ({ id, acId, title }: Activity) => idOrEmpty(id) || `${acId} ${title}`;

export const activitiesQuery = pagedRecordsQuery({
  queryKey: ['activities'],
  idOf: activityId,
  path: '/benefit/ac-center/get-acs',
  request: ({ page, size }) => ({ body: { currentPage: page, pageSize: size, status: null } }),
  listField: 'items',
  unwrap: listOrEmpty('items'),
  countField: 'totalNum',
  read: readActivity,
  // The exchange sends some activities more than once.
  arrange: (activities) => {
    const ids = activities.map(activityId);
    return activities.filter((_, index) => ids.indexOf(ids[index] ?? '') === index);
  },
});

export type ActivityState = 'upcoming' | 'running' | 'over';

const STATES: readonly (ActivityState | undefined)[] = [undefined, 'upcoming', 'running', 'over'];

/**
 * Returns the state that the exchange sends. If it sends none, the state follows from the start and
 * end times.
 */
export function activityState(activity: Activity, now: number): ActivityState {
  const { status, activityStartTime: start, activityEndTime: end } = activity;
  const receivedState = STATES[status ?? 0];
  if (receivedState) return receivedState;
  if (start && now < start) return 'upcoming';
  return end && now >= end ? 'over' : 'running';
}
