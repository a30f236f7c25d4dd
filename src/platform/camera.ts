import { isNativeShell } from './shell';
import { invokeShell } from './shellChannel';

/** Why the camera can't be opened. `busy` includes unknown errors. */
export type CameraProblem = 'refused' | 'missing' | 'busy' | 'insecure';

export class CameraError extends Error {
  override readonly name = 'CameraError';
  constructor(readonly problem: CameraProblem) {
    super(`Camera ${problem}`);
  }
}

const PROBLEMS: Record<string, CameraProblem> = {
  NotAllowedError: 'refused',
  SecurityError: 'refused',
  NotFoundError: 'missing',
  OverconstrainedError: 'missing',
};

/** Opens the rear camera, or another one if there is none. Throws a `CameraError`. */
export async function openCamera(): Promise<MediaStream> {
  // Browsers hide the camera from pages that were loaded over plain HTTP.
  if (!navigator.mediaDevices?.getUserMedia) throw new CameraError('insecure');
  try {
    return await navigator.mediaDevices.getUserMedia({
      audio: false,
      video: { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } },
    });
  } catch (error) {
    throw new CameraError(PROBLEMS[error instanceof Error ? error.name : ''] ?? 'busy');
  }
}

export function closeCamera(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}

/**
 * Returns whether the phone no longer asks for the camera permission, so that only its settings can
 * grant it. Always false in a browser.
 */
export const isCameraRefused = async (): Promise<boolean> =>
  isNativeShell() && (await invokeShell('camera_access', 'isRefused').catch(() => false)) === true;
