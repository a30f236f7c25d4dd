import { type ReactNode, useSyncExternalStore } from 'react';

/** Maximum share of the screen's height, as the options for the poster are displayed below it. */
const MAX_HEIGHT_SHARE = 0.52;
/** Minimum space beside the poster in pixels, both sides together. */
const MIN_MARGIN = 24;

const onResize = (listener: () => void) => {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
};

interface FittedPosterProps {
  readonly width?: number;
  readonly height?: number;
  readonly children: ReactNode;
}

/**
 * Scales a poster down to fit on small screens. Its layout always has the same size, so that all
 * phones save the same image.
 */
export function FittedPoster({ width = 270, height = 480, children }: FittedPosterProps) {
  const scale = useSyncExternalStore(onResize, () =>
    Math.min(1, (innerHeight * MAX_HEIGHT_SHARE) / height, (innerWidth - MIN_MARGIN) / width),
  );
  return (
    <div className="flex justify-center" style={{ height: height * scale }}>
      <div className="origin-top" style={{ scale }}>
        {children}
      </div>
    </div>
  );
}
