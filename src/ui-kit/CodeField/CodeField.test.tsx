/*
 * Types, pastes and composes codes in a `CodeField` and checks which digits it keeps. Input
 * methods are imitated too, because their text arrives through composition and not as single key
 * presses.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { typeWithIme } from '../testing/typeWithIme';
import { CodeField } from './CodeField';

const onComplete = vi.fn();

/**
 * Keeps the typed value in state while `error` comes from outside, so a rerender can reject a code
 * without changing it.
 */
function StatefulField({ start = '', error = '' }) {
  const [value, setValue] = useState(start);
  const props = { label: 'Code', value, onChange: setValue, onComplete };
  return <CodeField {...props} error={error} />;
}

test('starts a new code with the next digit after a wrong code', async () => {
  const { getByLabelText } = await render(<StatefulField start="123456" error="Wrong" />);
  const field = getByLabelText('Code');
  await userEvent.type(field, '78');
  await expect.element(field).toHaveValue('78');
});

test('accepts six digits, typed or pasted, and calls `onComplete` with them', async () => {
  const { getByLabelText } = await render(<StatefulField />);
  const field = getByLabelText('Code');
  await userEvent.fill(field, '12a3');
  await expect.element(field).toHaveValue('123');
  // Seven digits are too many, so the whole input is refused and 123 stays.
  await userEvent.fill(field, '1234567');
  await expect.element(field).toHaveValue('123');

  // The caret is at the start, yet 4 and 5 land at the end, and the space is dropped.
  await userEvent.type(field, '{Home}4 5');
  await expect.element(field).toHaveValue('12345');
  expect(onComplete).not.toHaveBeenCalled();
  // The 6 completes the code and the 7 is ignored, so `onComplete` is called just once.
  await userEvent.type(field, '67');
  await expect.element(field).toHaveValue('123456');
  expect(onComplete.mock.calls).toEqual([['123456']]);
});

test('accepts each full-width digit from an input method once, also after a wrong code', async () => {
  const { getByLabelText, rerender } = await render(<StatefulField />);
  const field = getByLabelText('Code');
  await field.click();
  await typeWithIme('１２３４５６');
  await expect.element(field).toHaveValue('123456');
  await rerender(<StatefulField error="Wrong" />);
  await typeWithIme('７８９');
  await expect.element(field).toHaveValue('789');
});

test('keeps a wrong code visible when the input method finishes composing it', async () => {
  const { getByLabelText, rerender } = await render(<StatefulField />);
  const field = getByLabelText('Code');
  await field.click();
  const selection = { selectionStart: 6, selectionEnd: 6 };
  // Leaves the six digits in composition, so the error arrives before the input method has
  // finished.
  await cdp().send('Input.imeSetComposition', { text: '123456', ...selection });
  await rerender(<StatefulField error="Wrong" />);
  // Commits the same digits, which must not count as the start of a new code.
  await cdp().send('Input.insertText', { text: '123456' });
  await expect.element(field).toHaveValue('123456');
});
