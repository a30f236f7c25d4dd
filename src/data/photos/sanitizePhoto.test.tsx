import { expect, test } from 'vitest';
import { sanitizePhoto } from './sanitizePhoto';

async function photo(width: number, height: number, type: string): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  const noise = new ImageData(width, height);
  for (let index = 0; index < noise.data.length; index += 1) {
    noise.data[index] = index % 4 === 3 ? 255 : Math.random() * 255;
  }
  context?.putImageData(noise, 0, 0);
  return canvas.convertToBlob({ type, quality: 1 });
}

/** Adds metadata to a JPEG as phones do, in a segment after the first two bytes. */
async function withMetadata(jpeg: Blob, metadata: string): Promise<Blob> {
  const bytes = new Uint8Array(await jpeg.arrayBuffer());
  const head = [0xff, 0xe1, 0, metadata.length + 8];
  const parts = [bytes.slice(0, 2), new Uint8Array(head), 'Exif\0\0', metadata, bytes.slice(2)];
  return new Blob(parts, { type: jpeg.type });
}

/** Exif data with a single entry: the orientation, rotated by 90 degrees. */
const ROTATED_BY_90 = 'MM\0*\0\0\0\b\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0\0';

const sizeOf = async (file: Blob) => {
  const { width, height } = await createImageBitmap(file);
  return [width, height];
};

test('removes the location from a photo, and reduces the photo to the limits', async () => {
  const taken = await withMetadata(await photo(800, 400, 'image/jpeg'), 'GPS 52.5200 13.4050');
  expect(await taken.text()).toContain('GPS 52.5200');
  const limits = { width: 400, height: 400, bytes: 60_000 };
  const sanitized = await sanitizePhoto(taken, limits);
  expect(await sanitized.text()).not.toContain('GPS');
  expect(await sizeOf(sanitized)).toEqual([400, 200]);
  expect(sanitized.size).toBeLessThanOrEqual(limits.bytes);
  expect(sanitized).toMatchObject({ name: 'photo.jpg', type: 'image/jpeg' });
});

test('turns a photo upright according to its metadata', async () => {
  const taken = await withMetadata(await photo(80, 40, 'image/jpeg'), ROTATED_BY_90);
  const limits = { width: 400, height: 400, bytes: 100_000 };
  expect(await sizeOf(await sanitizePhoto(taken, limits))).toEqual([40, 80]);
});

test("keeps the size and type of a small picture, and rejects files that can't be used", async () => {
  const limits = { width: 400, height: 400, bytes: 100_000 };
  const png = await sanitizePhoto(await photo(40, 60, 'image/png'), limits);
  expect(png.type).toBe('image/png');
  expect(await sizeOf(png)).toEqual([40, 60]);
  await expect(sanitizePhoto(new Blob(['<svg'], { type: 'image/png' }), limits)).rejects.toThrow();
  const large = await photo(300, 300, 'image/png');
  await expect(sanitizePhoto(large, { ...limits, bytes: 500 })).rejects.toThrow('too large');
});

test('scales a photo down until it fits if only PNG is accepted', async () => {
  const limits = { width: 400, height: 400, bytes: 60_000, isPngOnly: true };
  const png = await sanitizePhoto(await photo(300, 150, 'image/jpeg'), limits);
  expect(png).toMatchObject({ name: 'photo.png', type: 'image/png' });
  expect(png.size).toBeLessThanOrEqual(limits.bytes);
  const [width = 0, height = 0] = await sizeOf(png);
  expect(width).toBeGreaterThan(150);
  expect(width / height).toBeCloseTo(2, 1);
  // Can't be made narrower. As a JPEG, it would fit.
  const line = await photo(1, 4000, 'image/png');
  const lineLimits = { width: 1, height: 4000, bytes: 10_000 };
  expect(await sanitizePhoto(line, lineLimits)).toMatchObject({ type: 'image/jpeg' });
  await expect(sanitizePhoto(line, { ...lineLimits, isPngOnly: true })).rejects.toThrow(
    'too large',
  );
});

test.each([
  ['with a size', 'width="20" height="40"', [50, 100]],
  ['with only a `viewBox`', 'viewBox="0 0 20 40"', [50, 100]],
])(
  'converts a vector graphic %s to a PNG of the largest allowed size',
  async (_, size, expectedSize) => {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size}><script>throw 1</script><path d="M0 0h20v40z"/></svg>`;
    const limits = { width: 100, height: 100, bytes: 100_000 };
    const png = await sanitizePhoto(new Blob([svg], { type: 'image/svg+xml' }), limits);
    expect(png.type).toBe('image/png');
    expect(await sizeOf(png)).toEqual(expectedSize);
  },
);
