/*
 * Draws one question of the list as a card with type, number, time, status and description. The
 * surface opens the conversation, and a separate button calls `onDelete`, leaving confirmation and
 * request to the list. Both need the ID: without one, the card shows neither number nor delete
 * button, and a tap does nothing.
 */
import { Trash2 } from 'lucide-react';
import { formatSlashedDate } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag } from '@/ui-kit/Tag/Tag';
import type { Question } from '../queries';

interface QuestionCardProps {
  readonly question: Question;
  readonly onDelete: () => void;
}

/** A question in the list. A tap opens the conversation. */
export function QuestionCard({ question, onDelete }: QuestionCardProps) {
  const t = useText();
  const { id, rqTypeText, rqStatusText, rqDescribe, ctime } = question;
  // Pairs of label and value, in the order shown. The label is also the React key, so no two lines
  // may have the same label.
  const lines = [
    [t('mine_personalFeedbackSuggestionIssuePostTime'), formatSlashedDate(ctime)],
    [t('mine_state'), rqStatusText],
    [t('mine_personalFeedbackSuggestionIssueDescription'), rqDescribe],
  ];
  // The delete button lies beside the surface, not inside it, so a tap on it doesn't also open the
  // conversation. The `pe-9` in the heading keeps the text from running under it.
  return (
    <article className="relative mx-4 mb-2 rounded-xl bg-surface">
      <PressableSurface
        onClick={id ? () => push('/personalFeedbackIssueDetails', { id }) : undefined}
        className="block w-full rounded-xl p-4 text-start"
      >
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1 pe-9">
          <span className="font-semibold text-14">{rqTypeText}</span>
          {id && <Tag tone="accent">{t('mine_personalFeedbackSuggestionIssueNumber', { id })}</Tag>}
        </span>
        <span className="mt-3 grid grid-cols-[auto_1fr] gap-x-3 gap-y-1.5 text-12 text-secondary">
          {lines.map(([label, value]) => (
            <span key={label} className="contents">
              <span className="text-tertiary">{label}</span>
              <span className="wrap-anywhere">
                <bdi>{value}</bdi>
              </span>
            </span>
          ))}
        </span>
      </PressableSurface>
      {id && (
        <IconButton
          icon={Trash2}
          size="small"
          label={t('mine_delete')}
          onClick={onDelete}
          className="absolute end-3 top-3.5 text-tertiary"
        />
      )}
    </article>
  );
}
