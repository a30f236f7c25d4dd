import { type ReactNode, useSyncExternalStore } from 'react';

/** Of the screen: the choices for the poster stand below it. */
const LARGEST_SHARE = 0.52;
/** Between the poster and the edges of the screen. */
const MARGIN = 24;

const onResize = (listener: () => void) => {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
};

interface FittedPosterProps {
  readonly width?: number;
  readonly height?: number;
  readonly children: ReactNode;
}

/** Posters have one size, so that all phones save the same picture. A small screen shows it smaller. */
export function FittedPoster({ width = 270, height = 480, children }: FittedPosterProps) {
  const scale = useSyncExternalStore(onResize, () =>
    Math.min(1, (innerHeight * LARGEST_SHARE) / height, (innerWidth - MARGIN) / width),
  );
  return (
    <div className="flex justify-center" style={{ height: height * scale }}>
      <div className="origin-top" style={{ scale }}>
        {children}
      </div>
    </div>
  );
}
