/*
 * Runs the scanner page in a browser with a canvas as its camera. Tests draw QR codes on the
 * canvas, getUserMedia hands out a stream of it, and the promise of openQrScanner gives the text
 * with which the page closes. The canvas, the list of streams and the spy are shared by all the
 * tests; the canvas is painted white before each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';
import wasm from 'zxing-wasm/writer/zxing_writer.wasm?url';
import '@/ui-kit/styles.css';
import { installScreens, PageStack, pop, provideToNavigation, startNavigation } from '@/navigation';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { openQrScanner } from './openQrScanner';
import { routes } from './routes';

// Makes the writer load its wasm from the URL that Vite serves, not from the library's default
// location.
prepareZXingModule({ overrides: { locateFile: () => wasm } });

/**
 * The simulated camera picture: a white area on which the tests draw QR codes. It has the
 * proportions of the screen.
 */
const cameraPicture = Object.assign(document.createElement('canvas'), { width: 390, height: 844 });
const context = cameraPicture.getContext('2d') as CanvasRenderingContext2D;
/**
 * Collects the streams handed out. If a page opened two cameras and stopped only one, isCameraOn
 * would still be true.
 */
const cameras: MediaStream[] = [];

async function codeImage(text: string): Promise<Blob> {
  const { image } = await writeBarcode(text, { format: 'QRCode', scale: 4 });
  if (!image) throw new Error('The QR code could not be created');
  return image;
}

async function paintCode(text: string, x: number, y: number) {
  context.drawImage(await createImageBitmap(await codeImage(text)), x, y, 120, 120);
}

const getUserMedia = vi.spyOn(navigator.mediaDevices, 'getUserMedia');
const isCameraOn = () => cameras.some(({ active }) => active);

/**
 * A test can't send its own page to the background, so this overrides document.hidden and fires
 * the event by hand. Without configurable, a later call with the other state would throw.
 */
function moveAppTo(state: 'foreground' | 'background') {
  Object.defineProperty(document, 'hidden', { value: state === 'background', configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
}

let stopNavigation = () => {};

beforeEach(async () => {
  context.fillStyle = 'white';
  context.fillRect(0, 0, cameraPicture.width, cameraPicture.height);
  getUserMedia.mockImplementation(async () => {
    const stream = cameraPicture.captureStream(20);
    cameras.push(stream);
    return stream;
  });
  provideToNavigation({ isSignedIn: () => true });
  installScreens(routes);
  history.replaceState(null, '', '/');
  stopNavigation = startNavigation();
});
afterEach(() => {
  stopNavigation();
  moveAppTo('foreground');
});

async function openScanner() {
  const screen = await render(
    <div style={{ height: '100dvh' }}>
      <PageStack />
      <OverlayHost />
    </div>,
  );
  // The promise is wrapped in an object because an async function that returns it bare would wait
  // for it, and openScanner would not resolve until the scanner closed.
  return { screen, result: openQrScanner() };
}

test('reads a code only inside the scan window, then turns the camera off', async () => {
  // This code covers 20 to 140 in both directions, near the top left corner. The later one, at
  // 135, 352, has its centre at 195, 412, halfway across the picture.
  await paintCode('outside', 20, 20);
  const { result } = await openScanner();
  await vi.waitFor(() => expect(isCameraOn()).toBe(true));
  // After 600 ms the timer wins with undefined. Leaving the scanner gives null, so undefined also
  // shows that the page is still open.
  const earlyResult = await Promise.race([
    result,
    new Promise((resolve) => setTimeout(resolve, 600)),
  ]);
  expect(earlyResult).toBeUndefined();
  await paintCode('0xAbc?memo=地址', 135, 352);
  expect(await result).toBe('0xAbc?memo=地址');
  await vi.waitFor(() => expect(isCameraOn()).toBe(false));
});

test('turns the camera off while the app is in the background, and when the page is closed', async () => {
  const { result } = await openScanner();
  await vi.waitFor(() => expect(isCameraOn()).toBe(true));
  moveAppTo('background');
  await vi.waitFor(() => expect(isCameraOn()).toBe(false));
  moveAppTo('foreground');
  await vi.waitFor(() => expect(isCameraOn()).toBe(true));
  pop();
  expect(await result).toBeNull();
  await vi.waitFor(() => expect(isCameraOn()).toBe(false));
});

test("explains that the camera isn't allowed, and still reads codes from photos", async () => {
  // Rejects the first call only. Another call would get the canvas stream and make isCameraOn
  // true.
  getUserMedia.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
  const { screen, result } = await openScanner();
  await expect.element(screen.getByText('要扫描二维码，请允许 Tembix 使用相机')).toBeVisible();
  moveAppTo('background');
  moveAppTo('foreground');
  expect(isCameraOn()).toBe(false);

  const inputClick = vi.spyOn(HTMLInputElement.prototype, 'click');
  // Replaces the click that would open the file dialog: it fills the input through a DataTransfer,
  // which can build a FileList, and fires the change event itself. It serves one click, so it must
  // be called before each tap on the album button.
  const setNextPhoto = (photo: Blob) =>
    inputClick.mockImplementationOnce(function (this: HTMLInputElement) {
      const transfer = new DataTransfer();
      transfer.items.add(new File([photo], 'photo.png', { type: 'image/png' }));
      this.files = transfer.files;
      this.dispatchEvent(new Event('change'));
    });
  const album = screen.getByRole('button', { name: '相册' });
  setNextPhoto(new Blob(['not a picture']));
  await album.click();
  await expect.element(screen.getByRole('status')).toHaveTextContent('选取照片时出错');
  // The canvas is still white, as this test draws nothing on it: a valid picture without a code,
  // unlike the broken file before it.
  setNextPhoto(
    await new Promise<Blob>((done) => cameraPicture.toBlob((blob) => blob && done(blob))),
  );
  await album.click();
  await expect.element(screen.getByRole('status')).toHaveTextContent('无效的二维码');
  setNextPhoto(await codeImage('from the album'));
  await album.click();
  expect(await result).toBe('from the album');
});

test("lets the user try again after the camera couldn't be opened", async () => {
  // Only the first attempt fails, so the retry button gets a working stream.
  getUserMedia.mockRejectedValueOnce(new DOMException('', 'NotReadableError'));
  const { screen } = await openScanner();
  await screen.getByRole('button', { name: '重试' }).click();
  await vi.waitFor(() => expect(isCameraOn()).toBe(true));
});
