/*
 * Renders a small poster in a real browser and checks what `savePoster` hands over for download.
 * The download is intercepted, decoded back into a bitmap and compared by size and by single
 * pixels. The second test covers a poster that is absent or removed during saving.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { savePoster } from '.';

/** Runs `save`. Returns its result, and the last picture that it gave the browser to download. */
async function captureDownload(save: () => Promise<unknown>) {
  const blobs: Blob[] = [];
  // Keeps the blob for decoding; the link gets a dummy address, and the stubbed click below starts
  // no download.
  const create = vi.spyOn(URL, 'createObjectURL').mockImplementation((blob) => {
    blobs.push(blob as Blob);
    return '#';
  });
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue();
  const outcome = await save();
  create.mockRestore();
  click.mockRestore();
  // Undefined if nothing was saved, so `picture` is then undefined too.
  const last = blobs.at(-1);
  return { outcome, picture: last && (await createImageBitmap(last)) };
}

function colourAt(picture: ImageBitmap, x: number, y: number) {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  context.drawImage(picture, 0, 0);
  return [...context.getImageData(x, y, 1, 1).data];
}

/**
 * Measures 120 by 80 pixels, with a 40-pixel square inset by 20, so at triple size the square
 * spans 60 to 180 both ways.
 */
const Poster = () => (
  <div data-testid="poster" className="h-20 w-30 bg-black p-5">
    <div className="size-10 bg-rise" />
  </div>
);

test('saves a poster as displayed, at three times its size', async () => {
  const screen = await render(<Poster />);
  const poster = screen.getByTestId('poster').element() as HTMLElement;
  const { outcome, picture } = await captureDownload(() => savePoster(poster, 'poster.png'));
  expect(outcome).toBe('saved');
  expect([picture?.width, picture?.height]).toEqual([360, 240]);
  expect(picture && colourAt(picture, 10, 10)).toEqual([0, 0, 0, 255]);
  expect(picture && colourAt(picture, 120, 120)).toEqual([0, 195, 131, 255]);
});

test("saves nothing if the poster isn't on screen, or disappears meanwhile", async () => {
  expect(await savePoster(null, 'poster.png')).toBe('failed');
  const screen = await render(<Poster />);
  const poster = screen.getByTestId('poster').element() as HTMLElement;
  const { outcome, picture } = await captureDownload(() => {
    const saving = savePoster(poster, 'poster.png');
    // `savePoster` is still waiting for the next frame here, so it finds the poster detached after
    // capturing and returns before the download.
    poster.remove();
    return saving;
  });
  expect([outcome, picture]).toEqual(['closed', undefined]);
});
