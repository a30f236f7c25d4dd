import { isNativeShell } from './shell';
import { invokeShell } from './shellChannel';

/** Why there is no picture. */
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

/** The camera on the back of the phone, else whichever there is. Fails with a CameraError. */
export async function openCamera(): Promise<MediaStream> {
  // Browsers hide the camera from pages that came over plain HTTP.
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

/** Whether the phone asks no more, and only its settings can give the app the camera. */
export const isCameraRefused = async (): Promise<boolean> =>
  isNativeShell() && (await invokeShell('camera_access', 'isRefused').catch(() => false)) === true;
