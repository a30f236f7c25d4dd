import {
  integerOrNull,
  lenientList,
  optionalRecord,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';

export const readNotice = record({
  id: textOrNull,
  title: textOrEmpty,
  /** In milliseconds. */
  mtime: integerOrNull,
  /** HTML. */
  content: textOrEmpty,
});

export type Notice = ReturnType<typeof readNotice>;

export const readNotices = lenientList(readNotice);
export const readNoticePage = optionalRecord({ records: readNotices });

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    notice: Notice;
  }
}
