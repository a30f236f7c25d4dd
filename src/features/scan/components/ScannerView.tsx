/*
 * Lays out the scanner: the video fills the page, a square window lies over it, the title bar is
 * above and the notice and two buttons are below. It holds no state; the parent owns both refs and
 * gets the taps through callbacks. The root sets two CSS variables, --size and --top, from which
 * the window, the notice and the buttons take their places, so they move together.
 */
import { ArrowLeft, Images, LoaderCircle, type LucideIcon, QrCode } from 'lucide-react';
import type { ReactNode, RefObject } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

interface ScannerViewProps {
  /**
   * Reaches the video element, which is muted and plays inline because mobile browsers may
   * otherwise refuse to start it without a tap or open it full screen.
   */
  readonly video: RefObject<HTMLVideoElement | null>;
  /**
   * Reaches the square between the brackets. Taking this prop out by destructuring would shadow
   * the global window.
   */
  readonly window: RefObject<HTMLDivElement | null>;
  /**
   * Draws a spinner over the window. It disables none of the buttons, so the parent must cope with
   * taps in the meantime.
   */
  readonly isBusy: boolean;
  /** Stands in the window instead of the camera's picture. */
  readonly obstacle: ReactNode;
  /**
   * Goes into an element with the status role, which stays mounted when the text is empty: screen
   * readers announce changes reliably only in a region that already exists.
   */
  readonly notice: string;
  onLeave(): void;
  onMyCode(): void;
  onPhoto(): void;
}

/** Brackets in the window's corners, whose roundings differ above and below. */
const CORNERS = [
  'top-0 left-0 rounded-tl-[31px] border-t-4 border-l-4',
  'top-0 right-0 rounded-tr-[31px] border-t-4 border-r-4',
  'bottom-0 left-0 rounded-bl-[42px] border-b-4 border-l-4',
  'right-0 bottom-0 rounded-br-[42px] border-r-4 border-b-4',
];

function WayOut({
  icon,
  label,
  onPress,
}: {
  icon: LucideIcon;
  label: string;
  onPress: () => void;
}) {
  return (
    <button type="button" onClick={onPress} className="flex w-32 flex-col items-center gap-2">
      <span className="grid size-11 place-items-center rounded-xl border border-line-strong bg-n25/60">
        <Icon icon={icon} size={22} />
      </span>
      <span className="text-12">{label}</span>
    </button>
  );
}

export function ScannerView(props: ScannerViewProps) {
  const t = useText();
  // At a height of 844px, --size is min(300, 614) = 300px and --top is min(262, 384) = 262px,
  // which puts the notice at 582px and the buttons at 622px. At 500px they become 270px and 70px,
  // so 160px stay free below the window.
  return (
    <div className="relative h-full overflow-hidden bg-n25 [--size:min(300px,100dvh-230px)] [--top:min(262px,100dvh-var(--size)-160px)]">
      <video ref={props.video} muted playsInline className="absolute size-full object-cover" />
      <div
        ref={props.window}
        className="-translate-x-1/2 absolute top-(--top) left-1/2 size-(--size)"
      >
        {/* The shade around the window is the shadow of its outline. */}
        <div className="absolute inset-px rounded-t-[31px] rounded-b-[42px] shadow-[0_0_0_200vmax] shadow-n25/60" />
        {CORNERS.map((corner) => (
          <div key={corner} className={`absolute size-14 border-accent ${corner}`} />
        ))}
        {props.obstacle}
        {props.isBusy && (
          <div className="absolute inset-0 grid place-items-center">
            <Icon icon={LoaderCircle} size={40} className="animate-spin" />
          </div>
        )}
      </div>
      <header className="absolute inset-x-0 top-[env(safe-area-inset-top)] grid h-11 place-items-center">
        <button
          type="button"
          aria-label={t('assets_scanLeave')}
          onClick={props.onLeave}
          className="absolute left-1 grid size-11 place-items-center"
        >
          <Icon icon={ArrowLeft} size={22} />
        </button>
        <h1 className="font-medium text-16">{t('assets_dwScanQrCode')}</h1>
      </header>
      <p
        role="status"
        className="absolute inset-x-8 top-[calc(var(--top)+var(--size)+20px)] text-center text-14"
      >
        {props.notice}
      </p>
      <div className="absolute inset-x-0 top-[calc(var(--top)+var(--size)+60px)] flex justify-center gap-6">
        <WayOut icon={QrCode} label={t('assets_myQrcode')} onPress={props.onMyCode} />
        <WayOut icon={Images} label={t('assets_pickPhotoes')} onPress={props.onPhoto} />
      </div>
    </div>
  );
}
