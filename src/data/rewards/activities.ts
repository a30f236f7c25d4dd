import { type Page, pagedQuery } from '@/data/paging';
import {
  anything,
  integer,
  integerOrNull,
  lenientList,
  list,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';

const readActivity = record({
  id: integerOrNull,
  /** By this its page knows it. */
  acId: textOrEmpty,
  activityType: textOrEmpty,
  title: textOrEmpty,
  /** In milliseconds. */
  activityStartTime: integerOrNull,
  activityEndTime: integerOrNull,
  status: integerOrNull,
});

/** A trading competition and the like, under the exchange's own names. */
export type Activity = ReturnType<typeof readActivity>;

export const activityId = ({ id, acId, title }: Activity) => id ?? `${acId} ${title}`;

const SIZE = 20;

const readPage = record({
  items: orElse(list(anything), []),
  totalPage: orElse(integer, 0),
  totalNum: orElse(integer, 0),
});

export const activityPages = pagedQuery({
  queryKey: ['activities'],
  firstPage: 1,
  idOf: activityId,
  staleTime: 0,
  load: async (page, signal): Promise<Page<Activity>> => {
    const body = { currentPage: page, pageSize: SIZE, status: null };
    const answer = await post('/benefit/ac-center/get-acs', { body, read: readPage, signal });
    const { items, totalPage, totalNum } = dataOrThrow(answer);
    const hasMore = totalPage > 0 ? page < totalPage : page * SIZE < totalNum;
    return { items: lenientList(readActivity)(items), nextPage: hasMore ? page + 1 : null };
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
