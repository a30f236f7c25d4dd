import { type ComponentProps, useState } from 'react';
import { toAsciiDigits } from '@/lib/numbers';
import { useText } from '@/texts';
import { ClearButton } from '../Field/ClearButton';
import { correctedInputHandlers } from '../Field/correctedInputHandlers';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';
import { writeInput } from '../Field/writeInput';

export type NativeInputProps = Omit<
  ComponentProps<'input'>,
  'id' | 'value' | 'defaultValue' | 'onChange' | 'size' | 'className' | 'children'
>;

export interface TextFieldProps extends FieldBoxProps, NativeInputProps {
  value: string;
  onChange: (value: string) => void;
  /**
   * Matches a single character that the user may type, such as `/\d/`. All others are dropped, also
   * from pasted text.
   */
  allowed?: RegExp | undefined;
  /**
   * A shorter text is reported as an error, but not before the user has left the field for the
   * first time.
   */
  minLength?: number | undefined;
  minLengthError?: string | undefined;
  /**
   * Whether to display how much of `maxLength` is used. With "softLimit", the user can type more,
   * which the form must then reject, and spaces around the text don't count.
   */
  counter?: boolean | 'softLimit' | undefined;
}

/**
 * Drops characters that aren't allowed, then shortens the text to `maxLength` characters. As in
 * native fields, this cuts the text that was just entered, not the text that was there before.
 */
function filterInput(
  input: HTMLInputElement,
  allowed: RegExp,
  maxLength = Number.POSITIVE_INFINITY,
) {
  const filterText = (text: string) =>
    Array.from(toAsciiDigits(text))
      .filter((character) => allowed.test(character))
      .join('');
  const caretBefore = input.selectionStart ?? input.value.length;
  const after = filterText(input.value.slice(caretBefore));
  const before = filterText(input.value.slice(0, caretBefore)).slice(
    0,
    Math.max(maxLength - after.length, 0),
  );
  const caret = before.length;
  writeInput(input, { text: before + after, start: caret, end: caret });
}

export function TextField(props: TextFieldProps) {
  const [box, field] = splitFieldProps(props);
  const { value, onChange, allowed, minLength = 0, minLengthError, counter, ...input } = field;
  const { disabled, maxLength } = input;
  const allowsLongerText = counter === 'softLimit';
  const limit = allowsLongerText ? undefined : maxLength;
  const { length } = allowsLongerText ? value.trim() : value;
  const t = useText();
  const [hasBeenLeft, setHasBeenLeft] = useState(false);
  const isTooShort = hasBeenLeft && value.length < minLength;
  const shortError = minLengthError ?? t('kit_minimumLength', { count: minLength });

  const handleInput = (element: HTMLInputElement, isComposing: boolean) => {
    if (allowed && !isComposing) filterInput(element, allowed, limit);
    onChange(element.value);
  };

  return (
    <FieldBox
      {...box}
      disabled={disabled}
      error={box.error || (isTooShort ? shortError : undefined)}
      counter={counter && maxLength ? { length, limit: maxLength } : undefined}
      trailing={
        <>
          {value && !disabled && (
            <ClearButton alwaysVisible={input.type === 'search'} onClear={() => onChange('')} />
          )}
          {box.trailing}
        </>
      }
    >
      {(control) => (
        <input
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          enterKeyHint="done"
          {...input}
          {...control}
          maxLength={allowed ? undefined : limit}
          value={value}
          {...correctedInputHandlers(handleInput)}
          onBlur={(event) => {
            setHasBeenLeft(true);
            input.onBlur?.(event);
          }}
          className="field-input h-full"
        />
      )}
    </FieldBox>
  );
}
