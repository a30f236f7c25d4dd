import { usePagedList } from '@/data/paging';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { AssistantMark } from '../AssistantMark';
import { RiskSettingsEntry } from '../riskSettings/RiskSettingsEntry';
import { ConversationRow } from './ConversationRow';
import { type Conversation, conversationsQuery, latestFirst } from './conversationsQuery';

const ROW_HEIGHT = 50;

interface ConversationsProps {
  /** Session ID of the conversation that the chat displays. */
  displayedSessionId: string | null;
  onChoose: (conversation: Conversation) => void;
  onNewChat: () => void;
}

export function Conversations(props: ConversationsProps) {
  const t = useText();
  return (
    <div className="min-w-0 flex-1 overflow-y-auto overscroll-contain px-3 py-4">
      <div className="flex items-center gap-2">
        <AssistantMark />
        <div className="min-w-0">
          <p className="truncate font-bold text-16">TEMBIX AI</p>
          <p className="line-clamp-2 text-10 text-secondary">{t('ai_tembixAnalyzing')}</p>
        </div>
      </div>
      <RiskSettingsEntry />
      {useIsSignedIn() && <ConversationList {...props} />}
    </div>
  );
}

function ConversationList({ displayedSessionId, onChoose, onNewChat }: ConversationsProps) {
  const t = useText();
  const list = usePagedList(conversationsQuery);
  return (
    <section className="mt-6">
      <h3 className="mb-2 font-medium text-12 text-secondary">{t('ai_aiConversation')}</h3>
      <PagedItems
        {...list}
        items={list.items.toSorted(latestFirst)}
        rowHeight={ROW_HEIGHT}
        gap={4}
        loading={<RowListSkeleton />}
        empty={
          <EmptyState
            text={t('ai_emptySessionOverviewPrompt')}
            className="py-16"
            action={
              <Button size="medium" fit="loose" label={t('ai_newSession')} onClick={onNewChat} />
            }
          />
        }
        renderItem={(conversation) => (
          <ConversationRow
            conversation={conversation}
            isCurrent={conversation.sessionId === displayedSessionId}
            onChoose={conversation.sessionId ? () => onChoose(conversation) : undefined}
          />
        )}
      />
    </section>
  );
}
