import {
  integerOrNull,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';

export const readNotice = record({
  id: textOrNull,
  title: textOrEmpty,
  /** Time of the last change, in milliseconds. */
  mtime: integerOrNull,
  /** HTML. */
  content: textOrEmpty,
});

export type Notice = ReturnType<typeof readNotice>;

export const readNotices: Reader<readonly Notice[]> = lenientList(readNotice);
export const readNoticePage = optionalRecord({ records: readNotices });

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    notice: Notice;
  }
}
