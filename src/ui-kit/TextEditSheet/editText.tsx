import { type FormEvent, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { useBusy } from '../hooks/useBusy';
import { openSheet } from '../Sheet/openSheet';
import { TextField } from '../TextField/TextField';

const MAX_LENGTH = 50;

interface TextEditOptions {
  readonly title: string;
  readonly text: string;
  readonly placeholder?: string;
  readonly maxLength?: number;
  /** Saves the text before the sheet closes. If this resolves to false, the sheet stays open. */
  readonly save?: (text: string) => Promise<boolean>;
}

/**
 * Lets the user edit a short text, such as a name. Resolves to the new text, or to undefined if the
 * user closes the sheet without saving.
 */
export const editText = (options: TextEditOptions) =>
  openSheet<string>({
    title: options.title,
    content: (close) => <TextEditForm {...options} onSaved={close} />,
  });

interface TextEditFormProps extends TextEditOptions {
  readonly onSaved: (text: string) => void;
}

function TextEditForm({
  title,
  text: initialText,
  placeholder,
  maxLength = MAX_LENGTH,
  save = async () => true,
  onSaved,
}: TextEditFormProps) {
  const t = useText();
  const { isBusy, run } = useBusy();
  const [text, setText] = useState(initialText);
  const { length } = text.trim();
  const isValid = length > 0 && length <= maxLength;

  function submit(event: FormEvent) {
    event.preventDefault();
    if (isValid) void run(async () => (await save(text)) && onSaved(text));
  }
  return (
    <form onSubmit={submit}>
      <TextField
        aria-label={title}
        placeholder={placeholder}
        value={text}
        onChange={setText}
        maxLength={maxLength}
        counter="softLimit"
        enterKeyHint="done"
        className="mt-2 mb-6"
      />
      <Button type="submit" label={t('market_save')} disabled={!isValid} loading={isBusy} />
    </form>
  );
}
