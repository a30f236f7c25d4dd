import { expect, test } from 'vitest';
import { redrawPhoto } from '.';

async function photo(width: number, height: number, type: string): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  const noise = new ImageData(width, height);
  for (let at = 0; at < noise.data.length; at += 1) {
    noise.data[at] = at % 4 === 3 ? 255 : Math.random() * 255;
  }
  context?.putImageData(noise, 0, 0);
  return canvas.convertToBlob({ type, quality: 1 });
}

/** Where phones write the place: a part of its own behind the first two bytes. */
async function withPlace(jpeg: Blob): Promise<Blob> {
  const bytes = new Uint8Array(await jpeg.arrayBuffer());
  const place = new TextEncoder().encode('Exif\0\0GPS 52.5200 13.4050');
  const head = [0xff, 0xe1, 0, place.length + 2];
  const parts = [bytes.slice(0, 2), new Uint8Array(head), place, bytes.slice(2)];
  return new Blob(parts, { type: jpeg.type });
}

const sizeOf = async (file: Blob) => {
  const { width, height } = await createImageBitmap(file);
  return [width, height];
};

test('a photo loses where it was taken, and fits', async () => {
  const taken = await withPlace(await photo(800, 400, 'image/jpeg'));
  expect(await taken.text()).toContain('GPS 52.5200');
  const limits = { width: 400, height: 400, bytes: 60_000 };
  const redrawn = await redrawPhoto(taken, limits);
  expect(await redrawn.text()).not.toContain('GPS');
  expect(await sizeOf(redrawn)).toEqual([400, 200]);
  expect(redrawn.size).toBeLessThanOrEqual(limits.bytes);
  expect(redrawn).toMatchObject({ name: 'photo.jpg', type: 'image/jpeg' });
});

test('a small picture keeps its size and kind; what is none fails', async () => {
  const limits = { width: 400, height: 400, bytes: 100_000 };
  const png = await redrawPhoto(await photo(40, 60, 'image/png'), limits);
  expect(png.type).toBe('image/png');
  expect(await sizeOf(png)).toEqual([40, 60]);
  await expect(redrawPhoto(new Blob(['<svg'], { type: 'image/png' }), limits)).rejects.toThrow();
  const large = await photo(300, 300, 'image/png');
  await expect(redrawPhoto(large, { ...limits, bytes: 500 })).rejects.toThrow('too large');
});
