/*
 * Renders one conversation as a list anchored at its end, or a loading, failed or empty state when
 * it has no items. The items are derived from `chat` on each render, so the component keeps no
 * copy of them. One effect scrolls to the end when a question is added; another reloads the stored
 * messages at intervals while loading has failed.
 */
import { useEffect, useRef } from 'react';
import { SECOND } from '@/lib/dates';
import { useText } from '@/texts';
import {
  BottomAnchoredList,
  type BottomAnchoredListHandle,
} from '@/ui-kit/BottomAnchoredList/BottomAnchoredList';
import { FailedState, LoadingState } from '@/ui-kit/LoadState/LoadState';
import { AssistantMark } from '../AssistantMark';
import { ChatItemView } from './ChatItemView';
import type { ChatState } from './ChatState';
import { chatItems } from './chatItems';
import { changeChat } from './chats';
import { loadChat } from './loadChat';
import { askAgain, runChat } from './runChat';

/** Interval for trying again to load the stored messages after a failure. */
const RETRY_INTERVAL_MS = 5 * SECOND;

/** Estimated height of a message, in pixels. */
const MESSAGE_HEIGHT = 120;

/** Shows the messages of a conversation, scrolled to the latest one. */
export function ChatList({ chat }: { chat: ChatState }) {
  const t = useText();
  const list = useRef<BottomAnchoredListHandle>(null);
  const { key, status, turns, preparing } = chat;
  // An analysis in preparation already counts. If it becomes a turn in a single update, 2 + 1
  // turns into 3 + 0 and the list doesn't scroll again.
  const questionCount = turns.length + (preparing ? 1 : 0);
  const previousQuestionCount = useRef(questionCount);
  useEffect(() => {
    // The count also falls when turns are removed; the reader's position is then left alone.
    if (questionCount > previousQuestionCount.current) list.current?.scrollToEnd();
    previousQuestionCount.current = questionCount;
  }, [questionCount]);

  useEffect(() => {
    // A change of `status` or `key` clears the timer through the cleanup.
    if (status !== 'failed') return;
    const timer = setInterval(() => void loadChat(key), RETRY_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [key, status]);

  const items = chatItems(chat);
  if (items.length === 0 && status === 'loading') return <LoadingState />;
  if (items.length === 0 && status === 'failed') {
    const retry = () => {
      // Leaving `failed` also stops the retry timer above.
      changeChat(key, () => ({ status: 'loading' }));
      void runChat(key);
    };
    return <FailedState onRetry={retry} className="py-10" />;
  }
  if (items.length === 0) return <EmptyChat />;
  return (
    <BottomAnchoredList
      ref={list}
      items={items}
      idOf={(item) => item.key}
      rowHeight={MESSAGE_HEIGHT}
      gap={18}
      toEndLabel={t('ai_jumpToEnd')}
      renderItem={(item) => (
        <ChatItemView item={item} onAskAgain={(turnId) => askAgain(key, turnId)} />
      )}
    />
  );
}

function EmptyChat() {
  const t = useText();
  return (
    <div className="flex size-full flex-col items-center justify-center gap-3 text-center text-secondary">
      <AssistantMark size={64} />
      <p className="text-14">{t('ai_emptySessionPrompt')}</p>
    </div>
  );
}
