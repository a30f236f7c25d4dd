import { useEffect, useEffectEvent, useState } from 'react';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import type { LaunchAdvert } from './launchAdvert';

const COUNTDOWN_START = 4;
/** On wide screens, the picture keeps the shape of a phone. */
const PHONE_SHAPED =
  '[@media(min-width:600px)_or_(orientation:landscape)]:w-[min(100dvw,100dvh*9/19)]';

interface LaunchAdvertViewProps extends OverlayControl<void> {
  readonly advert: LaunchAdvert;
  /** Maximum time for loading the picture, in milliseconds. */
  readonly timeoutMs: number;
  /** Called when the picture is displayed. */
  readonly onShown: () => void;
}

/** Full-screen advertisement, shown for five seconds or until the user skips it. */
export function LaunchAdvertView({
  advert,
  timeoutMs,
  onShown,
  open,
  onClose,
  onClosed,
}: LaunchAdvertViewProps) {
  const t = useText();
  const { title, image, jump, jumpLink, outLink } = advert;
  /** Remaining seconds. Null until the picture has loaded. */
  const [seconds, setSeconds] = useState<number | null>(null);
  const end = useEffectEvent(onClose);
  useBackHandler(open, onClose);

  useEffect(() => {
    const tick = () => (seconds ? setSeconds(seconds - 1) : end());
    const timer = setTimeout(tick, seconds === null ? timeoutMs : 1_000);
    return () => clearTimeout(timer);
  }, [seconds, timeoutMs]);

  const openLink = () => {
    dispatchDeepLink(outLink ? `external://${jumpLink}` : jumpLink);
    onClose();
  };
  return (
    <div
      onAnimationEnd={onClosed}
      className={`fixed inset-0 z-200 grid place-items-center bg-black ${seconds === null ? 'invisible' : ''} ${open ? '' : 'animate-fade-out'}`}
    >
      <button type="button" disabled={jump !== 1 || !jumpLink} onClick={openLink}>
        <img
          src={image}
          alt={title}
          onLoad={() => {
            setSeconds(COUNTDOWN_START);
            onShown();
          }}
          onError={onClose}
          className={`h-dvh w-dvw object-cover ${PHONE_SHAPED}`}
        />
      </button>
      <PressableSurface
        onClick={onClose}
        className="absolute end-6 top-[calc(var(--inset-top)+20px)] rounded-full border border-[#2e2e2e] bg-black/20 px-6 py-2 font-medium text-12 text-white tabular-nums"
      >
        {t('launch_skip')} <bdi dir="ltr">{seconds} s</bdi>
      </PressableSurface>
    </div>
  );
}
