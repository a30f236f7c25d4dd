import { Images, type LucideIcon, QrCode } from 'lucide-react';
import type { ReactNode, RefObject } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';

interface ScannerViewProps {
  readonly video: RefObject<HTMLVideoElement | null>;
  readonly scanWindow: RefObject<HTMLDivElement | null>;
  /** Displayed in the scan window if there is no camera picture. */
  readonly problemMessage: ReactNode;
  onMyCode(): void;
  onPhoto(): void;
}

/** Brackets at the corners of the scan window. */
const CORNERS = [
  'top-0 left-0 rounded-tl-[31px] border-t-4 border-l-4',
  'top-0 right-0 rounded-tr-[31px] border-t-4 border-r-4',
  'bottom-0 left-0 rounded-bl-[42px] border-b-4 border-l-4',
  'right-0 bottom-0 rounded-br-[42px] border-r-4 border-b-4',
];

/** On a low screen, the scan window moves up and shrinks, to leave room for the buttons below. */
const SCAN_WINDOW_SIZE =
  '[--size:min(300px,100dvh-230px)] [--top:min(262px,100dvh-var(--size)-160px)]';

export function ScannerView({
  video,
  scanWindow,
  problemMessage,
  onMyCode,
  onPhoto,
}: ScannerViewProps) {
  const t = useText();
  return (
    <div className={`relative h-full overflow-hidden bg-n25 ${SCAN_WINDOW_SIZE}`}>
      <video ref={video} muted playsInline className="absolute size-full object-cover" />
      <div
        ref={scanWindow}
        className="-translate-x-1/2 absolute top-(--top) left-1/2 size-(--size)"
      >
        {/* Darkens everything outside the scan window with a very large shadow. */}
        <div className="absolute inset-px rounded-t-[31px] rounded-b-[42px] shadow-[0_0_0_200vmax] shadow-n25/60" />
        {CORNERS.map((corner) => (
          <div key={corner} className={`absolute size-14 border-accent ${corner}`} />
        ))}
        {problemMessage}
      </div>
      {/* Without the default background, which would hide the camera picture. */}
      <NavigationBar title={t('assets_dwScanQrCode')} className="" />
      <div className="absolute inset-x-0 top-[calc(var(--top)+var(--size)+60px)] flex justify-center gap-6">
        <ScannerButton icon={QrCode} label={t('assets_myQrcode')} onClick={onMyCode} />
        <ScannerButton icon={Images} label={t('assets_pickPhotoes')} onClick={onPhoto} />
      </div>
    </div>
  );
}

interface ScannerButtonProps {
  readonly icon: LucideIcon;
  readonly label: string;
  onClick(): void;
}

function ScannerButton({ icon, label, onClick }: ScannerButtonProps) {
  return (
    <button type="button" onClick={onClick} className="flex w-32 flex-col items-center gap-2">
      <span className="grid size-11 place-items-center rounded-xl border border-line-strong bg-n25/60">
        <Icon icon={icon} size={22} />
      </span>
      <span className="text-12">{label}</span>
    </button>
  );
}
