// Build without expressions, so that a downloaded animation can't contain code.
import lottie, { type AnimationItem } from 'lottie-web/build/player/lottie_light';
import { useEffect, useEffectEvent, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { fetchAnimation } from './fetchAnimation';
import type { PictureViewProps } from './PictureViewProps';

export default function LottiePicture({ source, fit, onFail }: PictureViewProps) {
  const place = useRef<HTMLSpanElement>(null);
  const fail = useEffectEvent(onFail);
  useEffect(() => {
    const leaving = new AbortController();
    let player: AnimationItem | undefined;
    const play = (animationData: unknown) => {
      if (!place.current || leaving.signal.aborted) return;
      player = lottie.loadAnimation({
        container: place.current,
        animationData,
        autoplay: !prefersReducedMotion(),
        rendererSettings: {
          preserveAspectRatio: `xMidYMid ${fit === 'cover' ? 'slice' : 'meet'}`,
        },
      });
    };
    fetchAnimation(source, leaving.signal)
      .then((answer) => answer.json())
      .then(play)
      .catch(() => leaving.signal.aborted || fail());
    return () => {
      leaving.abort();
      player?.destroy();
    };
  }, [source, fit]);
  return <span ref={place} className="block size-full" />;
}
