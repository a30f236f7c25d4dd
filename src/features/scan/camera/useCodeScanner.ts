import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { type ScanProblem, scanWithCamera } from './scanWithCamera';

/** Scans as long as the component is on screen. After a problem the user may try again. */
export function useCodeScanner(
  video: RefObject<HTMLVideoElement | null>,
  window: RefObject<HTMLElement | null>,
  onCode: (text: string) => void,
) {
  const [problem, setProblem] = useState<ScanProblem | null>(null);
  const report = useEffectEvent(onCode);

  useEffect(() => {
    if (problem || !video.current || !window.current) return;
    return scanWithCamera({
      video: video.current,
      window: window.current,
      onCode: (text) => report(text),
      onProblem: setProblem,
    });
  }, [problem, video, window]);

  return { problem, tryAgain: () => setProblem(null) };
}
