/*
 * Tests the height of a text area in a real browser, where the styles determine it.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { TextArea } from './TextArea';
import '../styles.css';

function TextAreaWithState() {
  const [value, setValue] = useState('');
  return <TextArea label="Address" value={value} onChange={setValue} minLines={1} maxLines={3} />;
}

test('grows with its text, up to `maxLines`', async () => {
  const { getByLabelText } = await render(<TextAreaWithState />);
  const field = getByLabelText('Address');
  // A line is 20 pixels high, so 60 pixels are three lines.
  const lines = () => Math.round(field.element().clientHeight / 20);
  // Five lines stop at the maximum of three. The empty text comes last to show that the field also
  // shrinks again.
  for (const [text, height] of [
    ['one', 1],
    ['one\ntwo', 2],
    ['1\n2\n3\n4\n5', 3],
    ['', 1],
  ] as const) {
    await userEvent.fill(field, text);
    await expect.poll(lines).toBe(height);
  }
});
