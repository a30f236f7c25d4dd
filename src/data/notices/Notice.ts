import { integer, lenientList, optional, record, text } from '@/lib/read';

const readNotice = record({
  id: optional(integer),
  title: text,
  /** In milliseconds. */
  mtime: optional(integer),
  /** HTML. */
  content: text,
});

export type Notice = ReturnType<typeof readNotice>;

export const readNotices = lenientList(readNotice);
export const readNoticePage = record({ records: readNotices });

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    notice: Notice;
  }
}
