import { useState } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { openSheet } from '../Sheet/openSheet';
import { TextField } from '../TextField/TextField';

const MAX_LENGTH = 50;

interface TextRequest {
  title: string;
  text: string;
  maxLength?: number;
}

/** Lets the user change one short text, such as a name. Undefined when it is left as it was. */
export const editText = ({ title, text, maxLength = MAX_LENGTH }: TextRequest) =>
  openSheet<string>({
    title,
    content: (close) => (
      <TextEditForm label={title} initialText={text} maxLength={maxLength} onSave={close} />
    ),
  });

interface TextEditFormProps {
  label: string;
  initialText: string;
  maxLength: number;
  onSave: (text: string) => void;
}

function TextEditForm({ label, initialText, maxLength, onSave }: TextEditFormProps) {
  const t = useText();
  const [text, setText] = useState(initialText);
  const isGood = text.length > 0 && text.length <= maxLength;
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        if (isGood) onSave(text);
      }}
    >
      <TextField
        aria-label={label}
        value={text}
        onChange={setText}
        maxLength={maxLength}
        counter
        enterKeyHint="done"
        className="mt-2 mb-6"
      />
      <Button type="submit" label={t('market_save')} disabled={!isGood} />
    </form>
  );
}
