/*
 * Shows a poster of the user's receiving code in a sheet, with an option for an image large enough
 * to print. The checkbox changes only the width passed to `PosterSheet`; the poster on screen has
 * the same layout either way. `PosterSheet` provides the ref, which the poster attaches to its
 * outermost element.
 */
import { type Ref, useState } from 'react';
import type { ReceivingQrCode } from '@/data/deposits';
import { useCoin } from '@/data/markets';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { PosterSheet } from '@/views/posters';

/** In pixels; enough for a printed page. */
const PRINT_WIDTH = 2000;

interface ReceivingPosterSheetProps {
  code: ReceivingQrCode;
  /**
   * Used only for the picture in the QR code; what the code asks for is already part of
   * `code.qrCodeContent`.
   */
  coin: string;
  onDone: () => void;
}

export function ReceivingPosterSheet({ code, coin, onDone }: ReceivingPosterSheetProps) {
  const t = useText();
  // Starts unchecked each time the sheet is mounted. `imageWidth` is then `undefined`, which
  // leaves the width to `PosterSheet`.
  const [isForPrint, setForPrint] = useState(false);
  const printOption = (
    <CheckRow checked={isForPrint} onChange={setForPrint}>
      {t('assets_depositQrcodeHighQuality')}
    </CheckRow>
  );
  return (
    <PosterSheet
      fileName={`tembix-${code.uid}.png`}
      imageWidth={isForPrint ? PRINT_WIDTH : undefined}
      options={printOption}
      onDone={onDone}
    >
      {(ref) => <ReceivingPoster ref={ref} code={code} coin={coin} />}
    </PosterSheet>
  );
}

/**
 * Takes its props from the sheet's, so the two can't drift apart. The ref may be null.
 */
interface ReceivingPosterProps extends Pick<ReceivingPosterSheetProps, 'code' | 'coin'> {
  ref: Ref<HTMLDivElement> | null;
}

/**
 * Image for other people, so the email address is masked. White in both themes, because it may be
 * printed.
 */
function ReceivingPoster({ code, coin, ref }: ReceivingPosterProps) {
  const t = useText();
  // Without an icon for the coin, for instance when no coin is set, the QR code gets no picture.
  const info = useCoin(coin);
  return (
    <div
      ref={ref}
      className="flex flex-col items-center gap-4 overflow-clip rounded-xl bg-white pt-6 text-black"
    >
      <p className="px-4 text-center font-bold text-16">{t('assets_depositQrcodeShareTips')}</p>
      <p className="flex max-w-full items-center gap-2 px-4 font-bold text-14">
        <Avatar source={code.avatarUrl} name={code.nickName} size={32} />
        <span className="truncate">{code.nickName}</span>
      </p>
      <QrCode text={code.qrCodeContent} size={200} picture={info?.icon} />
      <div className="grid w-full grid-cols-2 gap-4 bg-accent px-4 py-4 text-center text-12 text-on-strong">
        <span>
          Tembix UID
          <b className="block pt-1">
            <bdi>{code.uid || '--'}</bdi>
          </b>
        </span>
        <span>
          {t('assets_email')}
          <b className="wrap-anywhere block pt-1">
            <bdi>{code.hideEmail || '--'}</bdi>
          </b>
        </span>
      </div>
    </div>
  );
}
