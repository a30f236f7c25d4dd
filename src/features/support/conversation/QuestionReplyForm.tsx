/*
 * Lets the user add a message to an existing question. The text lives in the state of this
 * component, not in a shared draft, so it is lost when the form unmounts. Sending goes through the
 * shared action, whose key also drives the loading state of the button.
 */
import { useState } from 'react';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { TextArea } from '@/ui-kit/TextArea/TextArea';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { replyActionKey, replyToQuestionAction } from '../actions';

const MAX_LENGTH = 500;

interface QuestionReplyFormProps {
  readonly id: string;
  readonly onSent: () => void;
}

export function QuestionReplyForm({ id, onSent }: QuestionReplyFormProps) {
  const t = useText();
  const [text, setText] = useState('');
  const placeholder = t('mine_personalFeedbackSuggestionIssueDescriptionPlaceholder');
  const send = async () => {
    if (text === '') return showToast(placeholder);
    const outcome = await sendAndShowOutcome(replyToQuestionAction(id, text), {
      placed: t('support_sent'),
    });
    // Unless the outcome is `placed`, the text stays in the field and can be sent again. `onSent`
    // runs only after success.
    if (outcome?.kind !== 'placed') return;
    setText('');
    onSent();
  };
  return (
    <div className="space-y-3">
      <TextArea
        label={t('mine_personalFeedbackIssueDetailsAddQuestion')}
        placeholder={placeholder}
        value={text}
        onChange={setText}
        maxLength={MAX_LENGTH}
        minLines={1}
        maxLines={5}
      />
      <Button
        label={t('mine_personalFeedbackIssueDetailsSubmit')}
        loading={useIsSending(replyActionKey(id))}
        onClick={() => void send()}
      />
    </div>
  );
}
