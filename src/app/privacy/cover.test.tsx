import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '@/ui-kit/styles.css';
import { SplitAmount } from '@/views/assets';
import './cover.css';

const root = document.documentElement;
afterEach(() => root.removeAttribute('data-exposed'));

/** Colour values (0 to 255) that differ by less look the same. Readable digits differ by 200. */
const MAX_INVISIBLE_DIFFERENCE = 12;

async function takeScreenshot(): Promise<Uint8ClampedArray> {
  const base64 = await page.screenshot({ save: false });
  const file = await fetch(`data:image/png;base64,${base64}`);
  const picture = await createImageBitmap(await file.blob());
  const canvas = new OffscreenCanvas(picture.width, picture.height).getContext('2d');
  canvas?.drawImage(picture, 0, 0);
  return canvas?.getImageData(0, 0, picture.width, picture.height).data ?? new Uint8ClampedArray();
}

const largestDifference = (one: Uint8ClampedArray, other: Uint8ClampedArray) =>
  one.reduce(
    (largest, value, index) => Math.max(largest, Math.abs(value - (other[index] ?? 0))),
    0,
  );

test('makes balances unreadable in the list of recent apps', async () => {
  const { rerender } = await render(<SplitAmount text="53,571.51" />);
  const uncovered = await takeScreenshot();
  root.toggleAttribute('data-exposed', true);
  const covered = await takeScreenshot();
  await rerender(<SplitAmount text="88,280.96" />);
  const coveredOther = await takeScreenshot();
  expect(largestDifference(uncovered, covered)).toBeGreaterThan(100);
  expect(largestDifference(covered, coveredOther)).toBeLessThan(MAX_INVISIBLE_DIFFERENCE);
});
