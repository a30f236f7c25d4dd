import type { Notice } from '@/data/notices';
import { formatEpochMs } from '@/lib/dates';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { push } from '@/navigation';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Height in pixels of a row whose title fits on one line, as an estimate for virtual lists. */
export const NOTICE_ROW_HEIGHT = 76;

export const noticeTimeText = ({ mtime }: Notice): string => formatEpochMs(mtime);

/** Announcement in a list, with the time of its last change. */
export const NoticeRow = ({ notice }: { readonly notice: Notice }) => (
  <PressableSurface
    onClick={() => push('/noticeDetailsScreen', { notice })}
    className="-outline-offset-2 flex w-full flex-col gap-1.5 px-4 py-4 text-start"
  >
    <span className="line-clamp-2 font-medium text-14">
      <bdi dir={textDirectionOf(notice.title)}>{notice.title}</bdi>
    </span>
    <span dir="ltr" className="self-start text-11 text-tertiary tabular-nums">
      {noticeTimeText(notice)}
    </span>
  </PressableSurface>
);
