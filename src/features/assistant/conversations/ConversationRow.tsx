import { Sparkles } from 'lucide-react';
import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag } from '@/ui-kit/Tag/Tag';
import type { Conversation } from './conversationsQuery';

interface ConversationRowProps {
  conversation: Conversation;
  isCurrent: boolean;
  /** Undefined if the conversation can't be opened. */
  onChoose: (() => void) | undefined;
}

export function ConversationRow({ conversation, isCurrent, onChoose }: ConversationRowProps) {
  const t = useText();
  const { title, isOfAnalysis, changedAt } = conversation;
  const time = changedAt === null ? '' : formatDate(changedAt, 'yyyy/MM/dd HH:mm');
  return (
    <PressableSurface
      disabled={!onChoose}
      onClick={onChoose}
      aria-current={isCurrent || undefined}
      className={`flex min-h-12.5 w-full flex-wrap items-center gap-x-2 rounded-lg px-2 py-1 text-start ${isCurrent ? 'bg-fill' : ''}`}
    >
      {isOfAnalysis && <Icon icon={Sparkles} size={18} className="text-accent" />}
      <span className="min-w-24 flex-1 truncate font-medium text-14">
        <bdi>{isOfAnalysis ? t('ai_aiAnalysis') : title || t('ai_newSession')}</bdi>
      </span>
      {isOfAnalysis && <Tag>{t('ai_aiExclusive')}</Tag>}
      <span className="text-11 text-secondary tabular-nums">
        {isCurrent ? t('ai_currentSession') : time}
      </span>
    </PressableSurface>
  );
}
