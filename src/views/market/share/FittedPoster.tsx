import { type ReactNode, useSyncExternalStore } from 'react';

const HEIGHT = 480;
/** Of the screen: the choices for the poster stand below it. */
const MOST = 0.52;

const onResize = (listener: () => void) => {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
};

/** Posters have one size, so that all phones save the same picture. A small screen shows it smaller. */
export function FittedPoster({ children }: { readonly children: ReactNode }) {
  const scale = useSyncExternalStore(onResize, () => Math.min(1, (innerHeight * MOST) / HEIGHT));
  return (
    <div className="flex justify-center" style={{ height: HEIGHT * scale }}>
      <div className="origin-top" style={{ scale }}>
        {children}
      </div>
    </div>
  );
}
