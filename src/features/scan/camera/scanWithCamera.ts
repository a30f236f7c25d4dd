import { watchForeground } from '@/platform/appLifecycle';
import { CameraError, type CameraProblem, closeCamera, openCamera } from '@/platform/camera';
import { type Area, loadCodeReader, pixelsOf, readCode } from '@/platform/codes';

/**
 * The part of the camera's picture that lies behind an element. The picture fills its own element
 * and is cut off where the shapes differ (`object-fit: cover`).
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

const PAUSE_MS = 120;
const MOST_PIXELS = 800;

/** `failed`: the camera works, reading its picture doesn't. */
export type ScanProblem = CameraProblem | 'failed';

interface Scan {
  readonly video: HTMLVideoElement;
  /** Only what lies behind it is read. */
  readonly window: HTMLElement;
  onCode(text: string): void;
  onProblem(problem: ScanProblem): void;
}

function readBehind({ video, window }: Scan): Promise<string | null> {
  const picture = { width: video.videoWidth, height: video.videoHeight };
  const area = areaBehind(window.getBoundingClientRect(), video.getBoundingClientRect(), picture);
  return readCode(pixelsOf(video, area, MOST_PIXELS));
}

/** Looks for a code until the signal ends it; ends with the first one's text. */
async function findCode(scan: Scan, signal: AbortSignal): Promise<string | null> {
  loadCodeReader().catch(() => {}); // meanwhile; the first reading tells if it fails
  const stream = await openCamera();
  const close = () => {
    closeCamera(stream);
    if (scan.video.srcObject === stream) scan.video.srcObject = null;
  };
  // At once: a camera that is slow to start keeps `play` waiting.
  signal.addEventListener('abort', close);
  try {
    signal.throwIfAborted();
    scan.video.srcObject = stream;
    await scan.video.play();
    while (!signal.aborted) {
      const text = await readBehind(scan);
      if (text !== null) return text;
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
    return null;
  } finally {
    close();
  }
}

/** Scans while the app is in front, and reports one code at most. Answers how to stop. */
export function scanWithCamera(scan: Scan): () => void {
  let running: AbortController | null = null;
  let isOver = false;

  async function run(signal: AbortSignal) {
    try {
      const text = await findCode(scan, signal);
      if (text === null || signal.aborted) return;
      isOver = true;
      scan.onCode(text);
    } catch (error) {
      if (signal.aborted) return;
      isOver = true; // Until the user tries again: coming back to the app doesn't change the answer.
      scan.onProblem(error instanceof CameraError ? error.problem : 'failed');
    }
  }

  const unwatch = watchForeground((foreground) => {
    running?.abort();
    running = foreground && !isOver ? new AbortController() : null;
    if (running) run(running.signal);
  });
  return () => {
    unwatch();
    running?.abort();
  };
}
