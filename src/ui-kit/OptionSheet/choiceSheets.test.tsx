/*
 * Runs the option sheet, the drop-down selector, the search sheet and the text editor as a user
 * would. Each test renders an `OverlayHost` first, as that is where the sheets appear. The helpers
 * return promises that settle only when the user is done, so a test keeps the promise, works the
 * sheet, and awaits the result last.
 */
import { useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DropdownSelector } from '../DropdownSelector/DropdownSelector';
import { OverlayHost } from '../overlays/OverlayHost';
import { chooseFromSearch } from '../SearchSheet/chooseFromSearch';
import '../styles.css';
import { editText } from '../TextEditSheet/editText';
import { chooseOption } from './chooseOption';

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Returns the assertion unfinished, so that the caller can add `.not` and a matcher.
 */
const expectSheet = () => expect.element(page.getByRole('dialog'));

test('returns the index of a new option, and nothing if the current one is chosen again', async () => {
  await render(<OverlayHost />);
  const options = ['Limit', 'Market'];
  const choose = () => chooseOption({ title: 'Order', options, selected: 0 });
  // Not awaited here, as the promise would never settle before the click below.
  const changed = choose();
  await expect.element(button('Limit')).toHaveAttribute('aria-pressed', 'true');
  await button('Market').click();
  expect(await changed).toBe(1);
  const unchanged = choose();
  await button('Limit').click();
  // Index 0 was already selected, so `chooseOption` turns it into undefined.
  expect(await unchanged).toBeUndefined();
});

test('shows a message instead of a sheet if there are no options', async () => {
  await render(<OverlayHost />);
  expect(await chooseOption({ title: 'Order', options: [] })).toBeUndefined();
  await expect.element(page.getByText('暂无数据')).toBeVisible();
  await expectSheet().not.toBeInTheDocument();
});

function Selector({ options }: { options: string[] }) {
  // Out of range for both lists below, so the selector must start by showing the first option.
  const [selected, setSelected] = useState(5);
  return (
    <>
      <DropdownSelector
        title="Order"
        prefix="By "
        options={options}
        selected={selected}
        onSelect={setSelected}
      />
      <OverlayHost />
    </>
  );
}

test('shows the selected option in a drop-down, or the first one if there is no such option', async () => {
  const screen = await render(<Selector options={['A', 'B']} />);
  await button('By A').click();
  await button('B').click();
  await expect.element(button('By B')).toBeVisible();
  // The state still holds 1 from choosing B, which doesn't exist in the new list. The selector
  // must fall back to the first option, and with only one option it isn't a button at all.
  await screen.rerender(<Selector options={['Only']} />);
  await expect.element(page.getByText('By Only')).toBeVisible();
  await expect.element(page.getByRole('button')).not.toBeInTheDocument();
});

/**
 * One name has an accent, to test that a search ignores it. The length makes it matter that the
 * list opens at the selected item.
 */
const cities = Array.from({ length: 3000 }, (_, index) => ({
  code: `C${index}`,
  label: index === 7 ? 'São Paulo' : `City ${index}`,
}));

test('opens a long list at the selected item, and searches it by name and code', async () => {
  await render(<OverlayHost />);
  const selection = chooseFromSearch({ items: cities, selected: 'C2500' });
  await expect.element(button('City 2500')).toBeInViewport();
  const search = page.getByRole('searchbox');
  // Finds "São Paulo" without the accent and in lower case.
  await search.fill('sao');
  await expect.element(button('São Paulo')).toBeInViewport();
  await search.fill('nowhere');
  await expect.element(page.getByText('暂无数据')).toBeVisible();
  // No label contains this text, so the match comes from the code, again regardless of case.
  await search.fill('c2999');
  await button('City 2999').click();
  // `toBe` requires the very object that was passed in, not a copy.
  expect(await selection).toBe(cities[2999]);
});

test('saves a text only if it is neither empty nor too long', async () => {
  await render(<OverlayHost />);
  const edited = editText({ title: 'Name', text: 'Old', maxLength: 5 });
  const field = page.getByRole('textbox');
  await field.clear();
  await expect.element(button('保存')).toBeDisabled();
  // Seven characters are typed but the counter shows 6, so the space at the start isn't counted.
  await userEvent.type(field, ' Newest');
  await expect.element(page.getByText('6/5')).toBeVisible();
  await expect.element(button('保存')).toBeDisabled();
  // Backspace leaves five counted characters, and the space typed next adds none, so Enter may
  // save. The result keeps both outer spaces.
  await userEvent.keyboard('{Backspace} {Enter}');
  expect(await edited).toBe(' Newes ');
});
