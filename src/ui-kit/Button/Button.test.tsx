/*
 * Renders `Button` in a real browser and checks what depends on layout or native behaviour: its
 * width while loading, when it is disabled, and the font size of its label. Each test renders
 * once, and two of them rerender in place to compare the states of one mounted button.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { Button } from './Button';
import '../testing/styles';

const onClick = vi.fn();
// The mock is shared by the tests, so calls from one would otherwise count in the next.
beforeEach(() => vi.clearAllMocks());

/**
 * The computed font size is a string such as "16px", and `parseFloat` drops the unit.
 */
const textSize = (element: Element | null) =>
  Number.parseFloat(getComputedStyle(element as Element).fontSize);

test('keeps its width while loading, and ignores taps although it looks enabled', async () => {
  const { getByRole, rerender } = await render(
    <Button fit="loose" label="Confirm" onClick={onClick} />,
  );
  const button = getByRole('button', { name: 'Confirm' });
  // Measured before the rerender. The width stays the same because the spinner is positioned
  // absolutely and the label is only made transparent, so it still takes its space.
  const { width } = button.element().getBoundingClientRect();
  await rerender(<Button fit="loose" label="Confirm" loading onClick={onClick} />);
  expect(button.element().getBoundingClientRect().width).toBe(width);
  await expect.element(button).toBeEnabled();
  await button.click();
  expect(onClick).not.toHaveBeenCalled();
});

test('is disabled without `onClick`, unless it submits a form', async () => {
  // `preventDefault` keeps the browser from really submitting the form, which would navigate away
  // from the test page.
  const onSubmit = vi.fn((event: React.FormEvent) => event.preventDefault());
  const { getByRole } = await render(
    <form onSubmit={onSubmit}>
      <Button label="Later" />
      <Button label="Send" type="submit" />
    </form>,
  );
  await expect.element(getByRole('button', { name: 'Later' })).toBeDisabled();
  await getByRole('button', { name: 'Send' }).click();
  expect(onSubmit).toHaveBeenCalledOnce();
});

test('shrinks a long label before cutting it off, and enlarges it again', async () => {
  const button = (label: string) => (
    <div style={{ width: 140 }}>
      <Button label={label} onClick={onClick} />
    </div>
  );
  const { getByText, rerender } = await render(button('Transfer'));
  // `getByText` finds the innermost element with the text. The font size and the clipping are
  // measured on its parent.
  const label = (text: string) => getByText(text).element().parentElement as HTMLElement;
  expect(textSize(label('Transfer'))).toBe(16);

  await rerender(button('Transfer all now'));
  const shrunk = label('Transfer all now');
  expect(textSize(shrunk)).toBeLessThan(16);
  expect(shrunk.scrollWidth).toBeLessThanOrEqual(shrunk.clientWidth);

  // Too long even at the smallest size, so the font stops at 12, the `minText` of the default size
  // `large`, and the rest is cut off within the 140 pixels.
  await rerender(button('Auf das Handelskonto übertragen'));
  const cut = label('Auf das Handelskonto übertragen');
  expect(textSize(cut)).toBe(12);
  expect(cut.getBoundingClientRect().width).toBeLessThanOrEqual(140);

  await rerender(button('Transfer'));
  expect(textSize(label('Transfer'))).toBe(16);
});
