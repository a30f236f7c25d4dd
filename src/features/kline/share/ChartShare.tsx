import { useRef, useState } from 'react';
import type { Listed } from '@/data/markets';
import { capturePoster, savePoster, shareImage } from '@/platform/images';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { type ChartMoment, ChartPoster } from './ChartPoster';

interface ChartShareProps extends Listed {
  readonly moment: ChartMoment | null;
  readonly onDone: () => void;
}

export function ChartShare({ moment, onDone, ...listed }: ChartShareProps) {
  const t = useText();
  const user = useUser();
  const poster = useRef<HTMLDivElement>(null);
  const [busy, setBusy] = useState<'send' | 'save' | null>(null);
  const fileName = `${listed.symbol}.png`;

  const save = async () => {
    setBusy('save');
    const outcome = await savePoster(poster.current, fileName);
    if (outcome === 'left') return;
    setBusy(null);
    if (outcome === 'refused') return showToast(t('market_noAlbumPermission'), 'warning');
    if (outcome === 'failed') return showToast(t('market_saveImageFail'), 'warning');
    showToast(t('market_saveImageSuccess'), 'success');
    onDone();
  };
  const send = async () => {
    setBusy('send');
    const image = poster.current && (await capturePoster(poster.current).catch(() => null));
    const outcome = image ? await shareImage(image, fileName) : 'unavailable';
    setBusy(null);
    if (outcome === 'shared') onDone();
    if (outcome === 'unavailable') showToast(t('kline_cannotShare'), 'warning');
  };

  return (
    <>
      <div className="mb-4 max-h-[70dvh] overflow-y-auto rounded-xl border">
        <ChartPoster
          {...listed}
          ref={poster}
          moment={moment}
          code={user?.inviteCode ?? ''}
          link={user?.inviteUrl ?? ''}
        />
      </div>
      <TwoButtonBar
        secondary={{ label: t('market_saveImage'), onClick: save, loading: busy === 'save' }}
        primary={{ label: t('market_commonShare'), onClick: send, loading: busy === 'send' }}
      />
    </>
  );
}
