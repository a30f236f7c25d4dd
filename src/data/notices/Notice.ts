import { integerOrNull, lenientList, record, text } from '@/lib/read';

export const readNotice = record({
  id: integerOrNull,
  title: text,
  /** In milliseconds. */
  mtime: integerOrNull,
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
