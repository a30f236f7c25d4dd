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
   * Whether to display how much of `maxLength` is used. With "open", the user can type more, which
   * the form must then reject, and spaces around the text don't count.
   */
  counter?: boolean | 'open' | undefined;
}

/**
 * Drops characters that aren't allowed, then shortens the text to `most` characters. As in native
 * fields, this cuts the text that was just entered, not the text that was there before.
 */
function dropOthers(input: HTMLInputElement, allowed: RegExp, most = Number.POSITIVE_INFINITY) {
  const keep = (text: string) =>
    Array.from(toAsciiDigits(text))
      .filter((character) => allowed.test(character))
      .join('');
  const place = input.selectionStart ?? input.value.length;
  const after = keep(input.value.slice(place));
  const before = keep(input.value.slice(0, place)).slice(0, Math.max(most - after.length, 0));
  const caret = before.length;
  writeInput(input, { text: before + after, start: caret, end: caret });
}

export function TextField(props: TextFieldProps) {
  const [box, field] = splitFieldProps(props);
  const { value, onChange, allowed, minLength = 0, minLengthError, counter, ...input } = field;
  const { disabled, maxLength } = input;
  const isOpen = counter === 'open';
  const limit = isOpen ? undefined : maxLength;
  const { length } = isOpen ? value.trim() : value;
  const t = useText();
  const [left, setLeft] = useState(false);
  const isShort = left && value.length < minLength;
  const shortError = minLengthError ?? t('kit_minimumLength', { count: minLength });

  const take = (element: HTMLInputElement, isComposing: boolean) => {
    if (allowed && !isComposing) dropOthers(element, allowed, limit);
    onChange(element.value);
  };

  return (
    <FieldBox
      {...box}
      disabled={disabled}
      error={box.error || (isShort ? shortError : undefined)}
      counter={counter && maxLength ? { length, limit: maxLength } : undefined}
      trailing={
        <>
          {value && !disabled && (
            <ClearButton always={input.type === 'search'} onClear={() => onChange('')} />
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
          {...correctedInputHandlers(take)}
          onBlur={(event) => {
            setLeft(true);
            input.onBlur?.(event);
          }}
          className="field-input h-full"
        />
      )}
    </FieldBox>
  );
}
