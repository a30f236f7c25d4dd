import { push, showInTurn } from '@/navigation';
import { dataOrThrow, get } from '@/net/http';
import { readStored, writeStored } from '@/platform/storage';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { markOf, type Notice, readNotices } from './Notice';
import { NoticeSlides } from './NoticeSlides';

/** Each account has seen its own. */
const seenKey = () => `key_PopUpNoticeID_language_${currentSession().uid}`;

/** Shows all current notices as soon as one of them is new to the user. */
export async function showNotices(): Promise<void> {
  const { records: notices } = dataOrThrow(
    await get('/operations/api/notice/window/list', { read: readNotices }),
    { records: [] },
  );
  const seen = readStored(seenKey())?.split(',') ?? [];
  if (notices.every((notice) => seen.includes(markOf(notice)))) return;
  await showInTurn(() => {
    writeStored(seenKey(), notices.map(markOf).join(','));
    return openNotices(notices);
  });
}

function openNotices(notices: readonly Notice[]) {
  let shown = notices[0];
  const readMore = async (close: () => void) => {
    if (shown) await push('/noticeDetailsScreen', { notice: shown });
    close();
  };
  return openSheet<void>({
    title: l10nTranslate('home_notice'),
    content: () => (
      <NoticeSlides
        notices={notices}
        onChange={(index) => {
          shown = notices[index];
        }}
      />
    ),
    footer: (close) => (
      <TwoButtonBar
        secondary={{
          label: l10nTranslate('home_messageViewDetail'),
          onClick: () => readMore(close),
        }}
        primary={{ label: l10nTranslate('home_depositIKnow'), onClick: close }}
      />
    ),
  });
}
