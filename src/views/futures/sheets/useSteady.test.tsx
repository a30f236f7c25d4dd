import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useSteady } from './useSteady';

test('figures stand still from the tap until the sheet is gone, or stays', async () => {
  const { result, rerender } = await renderHook(
    (props) => useSteady(props?.value, props?.isSending ?? false),
    { initialProps: { value: 8, isSending: false } },
  );
  await rerender({ value: 7, isSending: false });
  expect(result.current).toBe(7);
  await rerender({ value: 7, isSending: true });
  await rerender({ value: 0, isSending: true });
  await rerender({ value: 0, isSending: false });
  expect(result.current).toBe(7);
  await expect.poll(() => result.current).toBe(0);
});
