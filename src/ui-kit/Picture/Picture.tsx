import {
  type ComponentType,
  lazy,
  type ReactNode,
  Suspense,
  useEffect,
  useEffectEvent,
} from 'react';
import type { PictureStore } from '@/platform/images/pictureCache';
import { lazyComponent } from '../lazyComponent';
import { Spinner } from '../Spinner/Spinner';
import type { PictureViewProps } from './PictureViewProps';
import { StillPicture } from './StillPicture';
import { toPictureUrl, useWorkingSource } from './usePictureUrl';

/**
 * Replaces the player of an animation if its script can't be loaded. The picture then fails like
 * any other, and the page stays.
 */
function MissingPlayer({ source, onFail }: PictureViewProps) {
  const fail = useEffectEvent(onFail);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports a failure for every new source
  useEffect(() => fail(), [source]);
  return null;
}

const lazyPlayer = (load: () => Promise<{ default: ComponentType<PictureViewProps> }>) =>
  lazy(() => load().catch(() => ({ default: MissingPlayer })));

const LottiePicture = lazyPlayer(() => import('./LottiePicture'));
const RivePicture = lazyPlayer(() => import('./RivePicture'));

/** Pictures are rarely missing, so this has a script of its own. */
const MissingPictureIcon = lazyComponent(
  async () => (await import('./MissingPictureIcon')).MissingPictureIcon,
);

interface PictureProps {
  /**
   * URL, inline picture or file of the app. Can be an animation (.json for Lottie, .riv for
   * Rive).
   */
  source: string | null | undefined;
  /** Shown if `source` can't be displayed, but not if it is missing. */
  fallback?: string | undefined;
  /** Description for screen readers. Omit it for decorative pictures. */
  label?: string | undefined;
  fit?: 'contain' | 'cover';
  /** Cache in which the device keeps the picture. */
  store?: PictureStore;
  loading?: ReactNode;
  missing?: ReactNode;
  /** Width and height of a square picture. Set other sizes with `className`. */
  size?: number;
  className?: string;
}

/**
 * Picture whose URL comes from the exchange. For drawings of the app itself, use `Icon` or
 * `Illustration`.
 */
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
  const [workingSource, onFail] = useWorkingSource(source ? [source, fallback] : []);
  const view = { source: toPictureUrl(workingSource ?? ''), fit, onFail };
  const isLottie = /\.json$/i.test(view.source);
  const isRive = /\.riv$/i.test(view.source);
  return (
    <span
      {...(label && { role: 'img', 'aria-label': label })}
      style={size ? { width: size, height: size } : undefined}
      className={`relative inline-block shrink-0 overflow-clip align-middle ${className}`}
    >
      {!workingSource && missing}
      {(isLottie || isRive) && (
        <Suspense fallback={loading}>
          {isLottie ? <LottiePicture {...view} /> : <RivePicture {...view} />}
        </Suspense>
      )}
      {workingSource && !isLottie && !isRive && (
        <StillPicture {...view} store={store} loading={loading} />
      )}
    </span>
  );
}

/** Appears only after a delay, so that it doesn't flash up during short waits. */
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
      <MissingPictureIcon />
    </span>
  );
}
