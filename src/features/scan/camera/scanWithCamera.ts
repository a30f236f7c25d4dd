import { watchForeground } from '@/platform/appLifecycle';
import { CameraError, type CameraProblem, closeCamera, openCamera } from '@/platform/camera';
import { type Area, loadQrReader, pixelsOf, readQrCode } from '@/platform/qrCodes';

/**
 * Returns the part of the camera picture that is visible behind `element`, in pixels of the
 * picture. The picture fills `view` and is cropped (`object-fit: cover`).
 */
function areaBehind(
  element: DOMRect,
  view: DOMRect,
  picture: { width: number; height: number },
): Area {
  const scale = Math.max(view.width / picture.width, view.height / picture.height);
  const left = view.left + (view.width - picture.width * scale) / 2;
  const top = view.top + (view.height - picture.height * scale) / 2;
  return {
    x: (element.left - left) / scale,
    y: (element.top - top) / scale,
    width: element.width / scale,
    height: element.height / scale,
  };
}

const SCAN_INTERVAL_MS = 120;
/** Longer side of the picture that is searched for a code. Larger ones are scaled down. */
const MAX_PIXELS = 800;

/** `failed`: the camera works, but its picture can't be searched for codes. */
export type ScanProblem = CameraProblem | 'failed';

interface Scan {
  readonly video: HTMLVideoElement;
  /** Scan window. Codes outside it are ignored. */
  readonly scanWindow: HTMLElement;
  onCode(text: string): void;
  onProblem(problem: ScanProblem): void;
}

function readCodeInWindow({ video, scanWindow }: Scan): Promise<string | null> {
  const picture = { width: video.videoWidth, height: video.videoHeight };
  const area = areaBehind(
    scanWindow.getBoundingClientRect(),
    video.getBoundingClientRect(),
    picture,
  );
  return readQrCode(pixelsOf(video, area, MAX_PIXELS));
}

/** Returns the text of the first code in the camera picture, or null if `signal` is aborted. */
async function findCode(scan: Scan, signal: AbortSignal): Promise<string | null> {
  loadQrReader().catch(() => {}); // Preload; `readQrCode` reports errors.
  const stream = await openCamera();
  const close = () => {
    closeCamera(stream);
    if (scan.video.srcObject === stream) scan.video.srcObject = null;
  };
  // Close the camera immediately. If it is slow to start, `play()` is still pending.
  signal.addEventListener('abort', close);
  try {
    signal.throwIfAborted();
    scan.video.srcObject = stream;
    await scan.video.play();
    while (!signal.aborted) {
      const text = await readCodeInWindow(scan);
      if (text !== null) return text;
      await new Promise((resolve) => setTimeout(resolve, SCAN_INTERVAL_MS));
    }
    return null;
  } finally {
    close();
  }
}

/**
 * Scans while the app is in the foreground, and reports at most one code. Returns the function that
 * stops scanning.
 */
export function scanWithCamera(scan: Scan): () => void {
  let currentRun: AbortController | null = null;
  let hasFinished = false;

  async function run(signal: AbortSignal) {
    try {
      const text = await findCode(scan, signal);
      if (text === null || signal.aborted) return;
      hasFinished = true;
      scan.onCode(text);
    } catch (error) {
      if (signal.aborted) return;
      hasFinished = true; // Returning to the app doesn't retry, only the user can.
      scan.onProblem(error instanceof CameraError ? error.problem : 'failed');
    }
  }

  const unwatch = watchForeground((foreground) => {
    currentRun?.abort();
    currentRun = foreground && !hasFinished ? new AbortController() : null;
    if (currentRun) run(currentRun.signal);
  });
  return () => {
    unwatch();
    currentRun?.abort();
  };
}
