import { expect, test } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useFrozenWhileSending } from './useFrozenWhileSending';

test('freezes a figure from the tap until the sheet has had time to close', async () => {
  const { result, rerender } = await renderHook(
    (props) => useFrozenWhileSending(props?.value, props?.isSending ?? false),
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
