// Build without expressions, so that a downloaded animation can't contain code.
import lottie, { type AnimationItem } from 'lottie-web/build/player/lottie_light';
import { useEffect, useEffectEvent, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { fetchAnimation } from './fetchAnimation';
import type { PictureViewProps } from './PictureViewProps';

export default function LottiePicture({ source, fit, onFail }: PictureViewProps) {
  const container = useRef<HTMLSpanElement>(null);
  const fail = useEffectEvent(onFail);
  useEffect(() => {
    const aborter = new AbortController();
    let player: AnimationItem | undefined;
    const play = (animationData: unknown) => {
      if (!container.current || aborter.signal.aborted) return;
      player = lottie.loadAnimation({
        container: container.current,
        animationData,
        autoplay: !prefersReducedMotion(),
        rendererSettings: {
          preserveAspectRatio: `xMidYMid ${fit === 'cover' ? 'slice' : 'meet'}`,
        },
      });
    };
    fetchAnimation(source, aborter.signal)
      .then((response) => response.json())
      .then(play)
      .catch(() => aborter.signal.aborted || fail());
    return () => {
      aborter.abort();
      player?.destroy();
    };
  }, [source, fit]);
  return <span ref={container} className="block size-full" />;
}
