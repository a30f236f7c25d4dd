/*
 * Enters text into a memo field in a real browser and compares what the field then holds.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { typeWithIme } from '@/ui-kit/testing/typeWithIme';
import { MemoField } from './MemoField';

/**
 * `MemoField` displays only the `value` it is given, so the entered text must be kept in state.
 */
function ControlledMemoField() {
  const [memo, setMemo] = useState('');
  return <MemoField rule="needed" value={memo} onChange={setMemo} />;
}

test.each([
  ['typed with full-width digits', () => typeWithIme('１０４'), '104'],
  [
    'pasted with invisible characters from a chat',
    () => insertText('\u2066104 a-b_C\u2069'),
    '104 a-b_C',
  ],
  ['with an emoji that consists of two joined ones', () => insertText('👩\u200d🚀'), '👩\u200d🚀'],
])('keeps all significant characters of a memo: %s', async (_, enter, memo) => {
  const { getByRole } = await render(<ControlledMemoField />);
  const field = getByRole('textbox');
  // The click focuses the field; the `enter` functions get no element and rely on that focus.
  await userEvent.click(field);
  await enter();
  await expect.element(field).toHaveValue(memo);
});

/**
 * Inserts the text in one step at the cursor, as pasting does, rather than key by key.
 */
async function insertText(text: string) {
  document.execCommand('insertText', false, text);
}
