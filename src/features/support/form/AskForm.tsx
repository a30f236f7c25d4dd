/*
 * Collects type, description and photos of a new question and sends them. The fields read from the
 * shared draft and write back through `changeDraft`, so the form has no state of its own for them.
 * Choosing a type may first have to load the list of types. After a successful send the list of
 * questions is marked as outdated and then opened.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useIsSending } from '@/data/sending';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { SelectField } from '@/ui-kit/SelectField/SelectField';
import { TextArea } from '@/ui-kit/TextArea/TextArea';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '@/views/sending';
import { askQuestionAction, QUESTION_ACTION_KEY } from '../actions';
import { type QuestionType, questionsQuery, questionTypesQuery } from '../queries';
import { changeDraft, useDraft } from './draft';
import { PhotoStrip } from './PhotoStrip';

const MAX_LENGTH = 500;

/**
 * Returns the function that lets the user choose the type of a question. Loads the types first if
 * they aren't available yet.
 */
function useChooseType(selected: QuestionType | null) {
  const types = useQuery(questionTypesQuery);
  return async () => {
    // The result of `refetch` is used directly, because `types` still holds the values of the
    // render in which this function was created. A failed load doesn't reject here but leaves
    // `data` undefined, which leads to the message below.
    const list = types.data ?? (await blockPageWhile(types.refetch())).data;
    if (!list) return showToast(l10nTranslate('common_loadError'));
    // The sheet works with positions, the draft with the type itself. The current type is found by
    // its code, as a reload may have created new objects: with codes 3, 5, 8 and a selected code
    // of 5, position 1 is marked.
    const index = await chooseOption({
      title: l10nTranslate('mine_personalFeedbackSuggestionIssueType'),
      options: list.map(({ value }) => value),
      selected: selected ? list.findIndex(({ code }) => code === selected.code) : undefined,
    });
    // Compared with `undefined` rather than tested for truth, because 0 is the position of the
    // first option.
    const type = index === undefined ? null : list[index];
    if (type) changeDraft(() => ({ type }));
  };
}

interface AskFormProps {
  /** Called when a question was sent, to show it in the list of questions. */
  readonly openQuestions: () => void;
}

/** Form for a question to support. The draft stays after sending and after leaving the page. */
export function AskForm({ openQuestions }: AskFormProps) {
  const t = useText();
  const client = useQueryClient();
  const { type, description, photos } = useDraft();
  const isSending = useIsSending(QUESTION_ACTION_KEY);
  const chooseType = useChooseType(type);
  // Takes the type as a parameter because the one in the draft may be null. The button passes it
  // on only if it is set.
  const send = async (selected: QuestionType) => {
    const action = askQuestionAction({ type: selected, description, photos });
    const outcome = await sendAndShowOutcome(action, { placed: t('support_sent') });
    if (outcome?.kind !== 'placed') return;
    // Not awaited, so the list opens at once while its data reloads.
    void client.invalidateQueries(questionsQuery);
    openQuestions();
  };
  return (
    <div className="flex h-full flex-col">
      <div className="page-scroller min-h-0 flex-1 overflow-y-auto overscroll-contain">
        <div className="space-y-5 p-4">
          <SelectField
            label={t('mine_personalFeedbackSuggestionIssueType')}
            placeholder={t('mine_suggestionIssueSuggestion')}
            value={type?.value ?? ''}
            onOpen={chooseType}
          />
          <TextArea
            label={t('mine_personalFeedbackSuggestionIssueDescription')}
            placeholder={t('mine_personalFeedbackSuggestionIssueDescriptionPlaceholder')}
            value={description}
            onChange={(text) => changeDraft(() => ({ description: text }))}
            maxLength={MAX_LENGTH}
            minLines={4}
            maxLines={8}
          />
          <PhotoStrip />
        </div>
      </div>
      <footer className="shrink-0 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button
          label={t('mine_personalFeedbackSubmit')}
          loading={isSending}
          disabled={!type || description === ''}
          onClick={() => type && void send(type)}
        />
      </footer>
    </div>
  );
}
