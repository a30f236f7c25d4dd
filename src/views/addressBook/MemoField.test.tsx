import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { compose } from '@/ui-kit/testing/compose';
import { MemoField } from './MemoField';

function Owned() {
  const [memo, setMemo] = useState('');
  return <MemoField rule="needed" value={memo} onChange={setMemo} />;
}

test.each([
  ['typed in full width', () => compose('１０４'), '104'],
  ['pasted with what a chat put around it', () => put('\u2066104 a-b_C\u2069'), '104 a-b_C'],
  ['with an emoji that is joined of two', () => put('👩\u200d🚀'), '👩\u200d🚀'],
])('a memo keeps all that counts: %s', async (_, enter, memo) => {
  const { getByRole } = await render(<Owned />);
  const field = getByRole('textbox');
  await userEvent.click(field);
  await enter();
  await expect.element(field).toHaveValue(memo);
});

async function put(text: string) {
  document.execCommand('insertText', false, text);
}
