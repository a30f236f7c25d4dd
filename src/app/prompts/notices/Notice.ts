import { integer, lenientList, optional, record, text } from '@/lib/read';

const readNotice = record({
  id: optional(integer),
  title: text,
  mtime: optional(integer),
  /** HTML. */
  content: text,
});

export type Notice = ReturnType<typeof readNotice>;

export const readNotices = record({ records: lenientList(readNotice) });

/** A notice that has been changed counts as a new one. */
export const markOf = ({ mtime, id }: Notice) => `${mtime}_${id}`;
