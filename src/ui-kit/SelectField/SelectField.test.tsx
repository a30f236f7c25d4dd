/*
 * Checks in a browser that `SelectField` follows the promise returned by `onOpen`: expanded while
 * it is pending, collapsed once it settles. The test resolves that promise by hand to play the
 * part of the sheet.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { SelectField } from './SelectField';

function StatefulSelectField({ choose }: { choose: () => Promise<string | undefined> }) {
  const [value, setValue] = useState('');
  // Closing without a choice resolves to undefined, which keeps the previous value.
  const open = async () => setValue((await choose()) ?? value);
  return <SelectField label="Country" value={value} placeholder="Choose" onOpen={open} />;
}

test('is expanded while its sheet is open, and displays the option selected there', async () => {
  // Each click replaces `close` with the resolver of the new promise, so it must be called after
  // the click.
  let close: (value?: string) => void = () => {};
  const choose = () => new Promise<string | undefined>((resolve) => (close = resolve));
  const { getByRole } = await render(<StatefulSelectField choose={choose} />);
  const field = getByRole('combobox', { name: 'Country' });

  for (const [selected, expected] of [
    [undefined, 'Choose'],
    ['Peru', 'Peru'],
    [undefined, 'Peru'],
  ]) {
    await field.click();
    await expect.element(field).toHaveAttribute('aria-expanded', 'true');
    close(selected);
    await expect.element(field).toHaveAttribute('aria-expanded', 'false');
    await expect.element(field).toHaveTextContent(expected ?? '');
  }
});
