import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Markdown } from '@/ui-kit/Markdown/Markdown';
import { CardView } from '../cards/CardView';
import { openAnswerLink } from '../openAnswerLink';
import type { ChatItem } from './chatItems';
import { NoteView } from './NoteView';
import { Thinking } from './Thinking';

interface ChatItemViewProps {
  item: ChatItem;
  /** Sends a question again if it didn't reach the exchange. */
  onAskAgain: (turnId: string) => Promise<void>;
}

/** Shows the user's messages on one side, and everything else on the other. */
export const ChatItemView = ({ item, onAskAgain }: ChatItemViewProps) =>
  item.kind === 'question' ? (
    <p className="wrap-anywhere ms-auto w-fit max-w-[min(85%,500px)] select-text whitespace-pre-wrap rounded-xl rounded-se-none bg-accent/15 p-3 font-medium text-14">
      <bdi dir={textDirectionOf(item.text)}>{item.text}</bdi>
    </p>
  ) : (
    <div className="max-w-125 select-text px-1 text-14">
      <Answer item={item} onAskAgain={onAskAgain} />
    </div>
  );

function Answer({ item, onAskAgain }: ChatItemViewProps) {
  switch (item.kind) {
    case 'answer':
      return <Markdown text={item.text} isGrowing={item.isGrowing} onLink={openAnswerLink} />;
    case 'thinking':
      return <Thinking work={item.work} />;
    case 'card':
      return <CardView card={item.card} />;
    case 'note':
      return <NoteView note={item.note} />;
    case 'failure':
      return <Failure text={item.text} turnId={item.turnId} onAskAgain={onAskAgain} />;
    default:
      return null;
  }
}

interface FailureProps extends Pick<ChatItemViewProps, 'onAskAgain'> {
  text: string;
  /** Null if sending the question again can't help. */
  turnId: string | null;
}

function Failure({ text, turnId, onAskAgain }: FailureProps) {
  const t = useText();
  const { isBusy, run } = useBusy({ blocksPage: false });
  return (
    <div role="alert" className="flex flex-wrap items-center gap-2 text-secondary">
      <span>{text}</span>
      {turnId && (
        <Button
          kind="tonal"
          size="extraSmall"
          fit="loose"
          label={t('ai_askAgain')}
          // The stored messages are loaded first, as the exchange may have received the question
          // after all.
          loading={isBusy}
          onClick={() => run(() => onAskAgain(turnId))}
        />
      )}
    </div>
  );
}
