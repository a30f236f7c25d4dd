/*
 * Ties the camera scan to the life of a component and turns its problems into state. The effect
 * starts a scan once both elements exist, and its cleanup stops it.
 */
import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { type ScanProblem, scanWithCamera } from './scanWithCamera';

/**
 * Scans while the component is displayed. After a problem, scanning stops until `tryAgain()` is
 * called.
 */
export function useCodeScanner(
  video: RefObject<HTMLVideoElement | null>,
  scanWindow: RefObject<HTMLElement | null>,
  onCode: (text: string) => void,
) {
  const [problem, setProblem] = useState<ScanProblem | null>(null);
  // The effect event calls the latest `onCode` without being a dependency, so a new callback on
  // each render doesn't restart the camera.
  const report = useEffectEvent(onCode);

  useEffect(() => {
    if (problem || !video.current || !scanWindow.current) return;
    return scanWithCamera({
      video: video.current,
      scanWindow: scanWindow.current,
      onCode: (text) => report(text),
      onProblem: setProblem,
    });
  }, [problem, video, scanWindow]);

  // Clearing the problem reruns the effect, which starts a new scan.
  return { problem, tryAgain: () => setProblem(null) };
}
