/*
 * Types into the field in a browser and follows the list of suggestions as it opens and closes,
 * along with the calls that report this.
 */
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { EmailField } from './EmailField';

/**
 * Collects the calls of the whole test, which are compared in order at its end.
 */
const onSuggestionsChange = vi.fn();

function StatefulField() {
  const [value, setValue] = useState('');
  return (
    <EmailField
      label="Email"
      value={value}
      onSuggestionsChange={onSuggestionsChange}
      onChange={setValue}
    />
  );
}

test('suggests addresses from the "@" until the domain is typed', async () => {
  const { getByLabelText, getByRole } = await render(<StatefulField />);
  const field = getByLabelText('Email');
  const options = getByRole('option');
  // The dot in the name doesn't matter: without an "@" there is no domain to complete.
  await userEvent.type(field, 'li.wei');
  expect(options.elements()).toHaveLength(0);
  await userEvent.type(field, '@x');
  await expect.poll(() => options.elements()).toHaveLength(5);
  await userEvent.type(field, '.');
  await expect.poll(() => options.elements()).toHaveLength(0);
  // Removes the dot and the "x". The empty domain after "li.wei@" is enough for suggestions.
  await userEvent.type(field, '{Backspace}{Backspace}');
  await getByRole('option', { name: 'li.wei@icloud.com' }).click();
  await expect.element(field).toHaveValue('li.wei@icloud.com');
  await expect.poll(() => options.elements()).toHaveLength(0);
  // Typing more of the domain while the list is open adds no calls.
  expect(onSuggestionsChange.mock.calls).toEqual([[true], [false], [true], [false]]);

  // Escape must not clear the field, even when the list is already closed.
  await userEvent.type(field, '{Escape}{Escape}');
  await expect.element(field).toHaveValue('li.wei@icloud.com');
});
