import { type Notice, readNoticePage } from '@/data/notices';
import { dispatchDeepLink, push, queuePrompt } from '@/navigation';
import { dataOrThrow, get } from '@/net/http';
import { readStored, writeStored } from '@/platform/storage';
import { currentSession } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

/** A changed notice counts as new. */
const versionOf = ({ mtime, id }: Notice) => `${mtime}_${id}`;

/** Each account has its own list of seen notices. */
const seenKey = () => `key_PopUpNoticeID_language_${currentSession().uid}`;

/** Shows all current notices if at least one is new to the user. */
export async function showNotices(): Promise<void> {
  const { records: notices } = dataOrThrow(
    await get('/operations/api/notice/window/list', { read: readNoticePage }),
    { records: [] },
  );
  const seen = readStored(seenKey())?.split(',') ?? [];
  if (notices.every((notice) => seen.includes(versionOf(notice)))) return;
  await queuePrompt(() => {
    writeStored(seenKey(), notices.map(versionOf).join(','));
    return openNotices(notices);
  });
}

function openNotices(notices: readonly Notice[]) {
  let displayed = notices[0];
  const readMore = async (close: () => void) => {
    if (displayed) await push('/noticeDetailsScreen', { notice: displayed });
    close();
  };
  return openSheet<void>({
    title: l10nTranslate('home_notice'),
    content: () => (
      <NoticeSlides
        notices={notices}
        onChange={(index) => {
          displayed = notices[index];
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

interface NoticeSlidesProps {
  readonly notices: readonly Notice[];
  readonly onChange: (index: number) => void;
}

function NoticeSlides({ notices, onChange }: NoticeSlidesProps) {
  const t = useText();
  const slides = notices.map((notice, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: IDs and titles can be missing or repeated
    <article key={index} className="flex h-full flex-col">
      <h3 className="font-bold text-16">{notice.title}</h3>
      <div className="mt-3 min-h-0 flex-1 overflow-y-auto text-14 text-secondary">
        <HtmlText html={notice.content} onLink={dispatchDeepLink} />
      </div>
    </article>
  ));
  return (
    <Carousel
      label={t('home_notice')}
      slides={slides}
      onChange={(key) => onChange(Number(key))}
      className="h-50 pt-2"
    />
  );
}
