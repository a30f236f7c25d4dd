import {
  type ComponentType,
  lazy,
  type ReactNode,
  Suspense,
  useEffect,
  useEffectEvent,
} from 'react';
import type { PictureStore } from '@/platform/images/keptPictures';
import { lazyExtra } from '../lazyExtra';
import { Spinner } from '../Spinner/Spinner';
import type { PictureView } from './PictureView';
import { StillPicture } from './StillPicture';
import { addressOf, useFirstThatWorks } from './usePictureAddress';

/** An animation whose player is lost fails like any other picture, and takes no page with it. */
function Unplayed({ source, onFail }: PictureView) {
  const fail = useEffectEvent(onFail);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each source fails for itself
  useEffect(() => fail(), [source]);
  return null;
}

const lazyPlayer = (load: () => Promise<{ default: ComponentType<PictureView> }>) =>
  lazy(() => load().catch(() => ({ default: Unplayed })));

const LottiePicture = lazyPlayer(() => import('./LottiePicture'));
const RivePicture = lazyPlayer(() => import('./RivePicture'));

/** Pictures are rarely missing. */
const MissingSign = lazyExtra(async () => (await import('./MissingSign')).MissingSign);

interface PictureProps {
  /** A web address, an inline picture or a file of the app: still, or an animation (.json, .riv). */
  source: string | null | undefined;
  /** Shown where the first can't be. */
  fallback?: string | undefined;
  /** What it shows, in words. Without them it only decorates. */
  label?: string | undefined;
  fit?: 'contain' | 'cover';
  /** What the device keeps it with. */
  store?: PictureStore;
  loading?: ReactNode;
  missing?: ReactNode;
  /** The side of a square; other sizes come with the class. */
  size?: number;
  className?: string;
}

/** A picture that the exchange names. Drawings of the app itself are icons and illustrations. */
export function Picture({
  source,
  fallback,
  label,
  fit = 'contain',
  store = 'other',
  loading = <Loading />,
  missing = <Missing />,
  size,
  className = '',
}: PictureProps) {
  const [working, onFail] = useFirstThatWorks(source ? [source, fallback] : []);
  const view = { source: addressOf(working ?? ''), fit, onFail };
  const isLottie = /\.json$/i.test(view.source);
  const isRive = /\.riv$/i.test(view.source);
  return (
    <span
      {...(label && { role: 'img', 'aria-label': label })}
      style={size ? { width: size, height: size } : undefined}
      className={`relative inline-block shrink-0 overflow-clip align-middle ${className}`}
    >
      {!working && missing}
      {(isLottie || isRive) && (
        <Suspense fallback={loading}>
          {isLottie ? <LottiePicture {...view} /> : <RivePicture {...view} />}
        </Suspense>
      )}
      {working && !isLottie && !isRive && (
        <StillPicture {...view} store={store} loading={loading} />
      )}
    </span>
  );
}

/** Shows itself only when the wait can be felt. */
function Loading() {
  return (
    <span className="@container absolute inset-0 grid animate-[fade-in_200ms_200ms_backwards] place-items-center bg-fill text-tertiary">
      <Spinner className="hidden @min-[40px]:block" />
    </span>
  );
}

function Missing() {
  return (
    <span className="absolute inset-0 grid place-items-center bg-fill text-hint">
      <MissingSign />
    </span>
  );
}
