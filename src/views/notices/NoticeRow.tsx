import type { Notice } from '@/data/notices';
import { formatMilliseconds } from '@/lib/dates';
import { directionOf } from '@/lib/text/directionOf';
import { push } from '@/navigation';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** With a title of one line, for lists that draw what is in view. */
export const NOTICE_ROW_HEIGHT = 76;

export const noticeTime = ({ mtime }: Notice): string => formatMilliseconds(mtime);

/** An announcement in a list: its title, and when it was last changed. A tap opens it. */
export const NoticeRow = ({ notice }: { readonly notice: Notice }) => (
  <PressableSurface
    onClick={() => push('/noticeDetailsScreen', { notice })}
    className="-outline-offset-2 flex w-full flex-col gap-1.5 px-4 py-4 text-start"
  >
    <span className="line-clamp-2 font-medium text-14">
      <bdi dir={directionOf(notice.title)}>{notice.title}</bdi>
    </span>
    <span dir="ltr" className="self-start text-11 text-tertiary tabular-nums">
      {noticeTime(notice)}
    </span>
  </PressableSurface>
);
