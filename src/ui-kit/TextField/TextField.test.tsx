import { useState } from 'react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { PhoneField } from '../PhoneField/PhoneField';
import { PasswordField } from './PasswordField';
import { TextField, type TextFieldProps } from './TextField';
import '../styles.css';

function FieldWithState({
  Field = TextField,
  ...props
}: Partial<TextFieldProps> & { Field?: typeof TextField }) {
  const [value, setValue] = useState('');
  return <Field label="Name" {...props} value={value} onChange={setValue} />;
}

test('drops characters that are not allowed, and keeps the caret in place', async () => {
  const { getByLabelText } = await render(<FieldWithState allowed={/[A-Za-z ]/} />);
  const field = getByLabelText('Name');
  await userEvent.type(field, 'Ana{Home}{ArrowRight}7n');
  await expect.element(field).toHaveValue('Anna');
  expect((field.element() as HTMLInputElement).selectionStart).toBe(2);
});

test('removes characters that are not allowed from a pasted text, before it shortens the text to fit', async () => {
  const { getByLabelText } = await render(<FieldWithState allowed={/\d/} maxLength={6} />);
  const field = getByLabelText('Name');
  const input = field.element() as HTMLInputElement;
  await field.click();
  document.execCommand('insertText', false, '(1) 2-3 4');
  await expect.element(field).toHaveValue('1234');
  input.setSelectionRange(1, 1);
  document.execCommand('insertText', false, ' 7 8 9');
  await expect.element(field).toHaveValue('178234');
  expect(input.selectionStart).toBe(3);
});

test('reports a text that is too short only after the user has left the field', async () => {
  const { getByLabelText } = await render(<FieldWithState minLength={3} />);
  const field = getByLabelText('Name');
  await userEvent.type(field, 'Al');
  await expect.element(field).toBeValid();
  await userEvent.tab();
  await expect.element(field).toBeInvalid();
  await expect.element(field).toHaveAccessibleDescription('至少需要 3 个字符');
  await userEvent.type(field, 'f');
  await expect.element(field).toBeValid();
  await expect.element(field).not.toHaveAccessibleDescription();
});

test('clears the field on a tap on the cross, and keeps the focus', async () => {
  const { getByLabelText, getByRole } = await render(<FieldWithState />);
  const field = getByLabelText('Name');
  const cross = getByRole('button', { name: '清除' });
  await field.click();
  await expect.element(cross).not.toBeInTheDocument();
  await userEvent.type(field, 'Al');
  await cross.click();
  await expect.element(field).toHaveValue('');
  await expect.element(field).toHaveFocus();
});

test('keeps the focus when Enter ends a composition, also in Safari', async () => {
  const { getByLabelText } = await render(<FieldWithState />);
  const field = getByLabelText('Name');
  await field.click();
  // In Safari, only this key code shows that the key belongs to the composition.
  const enter = { key: 'Enter', keyCode: 229, bubbles: true };
  field.element().dispatchEvent(new KeyboardEvent('keydown', enter));
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(field).not.toHaveFocus();
});

test('hides a password until the user taps the eye', async () => {
  const { getByLabelText, getByRole } = await render(<FieldWithState Field={PasswordField} />);
  const field = getByLabelText('Name');
  await expect.element(field).toHaveAttribute('type', 'password');
  await getByRole('button', { name: '显示密码' }).click();
  await expect.element(field).toHaveAttribute('type', 'text');
  await getByRole('button', { name: '隐藏密码' }).click();
  await expect.element(field).toHaveAttribute('type', 'password');
});

const GermanPhone = (props: TextFieldProps) => (
  <PhoneField {...props} dialCode="+49" onDialCodeClick={() => {}} />
);

function paste(field: Element, text: string) {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', text);
  field.dispatchEvent(
    new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
  );
}

test.each(['+49 170 1234567', '0049-170-1234567'])(
  'removes the dial code from the pasted number %s, and converts typed Persian digits',
  async (number) => {
    const { getByLabelText } = await render(<FieldWithState Field={GermanPhone} />);
    const field = getByLabelText('Name');
    paste(field.element(), number);
    await expect.element(field).toHaveValue('1701234567');
    await userEvent.type(field, '-۸');
    await expect.element(field).toHaveValue('17012345678');
  },
);
