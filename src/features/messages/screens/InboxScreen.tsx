/*
 * Shows the user's messages in one tab per message type, with an action in the bar that marks all
 * of them as read. The types load first, and only then is `MessageTabs` mounted, whose lists load
 * their own messages. The unread messages come from a query that is polled while the screen is
 * open; they decide whether the action is active, and are fetched again after it has run.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { unreadMessagesQuery, useUnreadMessages } from '@/data/messages';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { showToast } from '@/ui-kit/Toast/showToast';
import { MessageList } from '../list/MessageList';
import { type MessageType, markRead, messageQueryFilters, messageTypesQuery } from '../queries';

/** How often the open inbox checks which messages were read on other devices. */
const UNREAD_INTERVAL_MS = 1_000;

/**
 * The page stays usable during the request. Callers need `isPending` to prevent a second one.
 */
function useMarkAllRead() {
  const client = useQueryClient();
  const { isBusy, run } = useBusy({ blocksPage: false });
  const markAllRead = () =>
    run(async () => {
      // Created before the request, because it is needed after the wait to decide whether a
      // failure still gets a toast.
      const isStillHere = createStillHereCheck();
      // Without an ID, the request applies to all messages.
      const response = await markRead();
      // Not awaited: the lists reload in the background and don't prolong the pending state.
      if (responseIsSuccess(response)) void client.invalidateQueries(messageQueryFilters);
      else if (isStillHere()) showToast(failureMessageOf(response));
      // Runs after a failed response too. It is awaited so that the action stays inactive until
      // the new unread state is there; otherwise it would briefly become active again with the old
      // one.
      await client.invalidateQueries(unreadMessagesQuery);
    });
  return { isPending: isBusy, markAllRead };
}

/** Messages from the exchange to the user. */
export function InboxScreen() {
  const t = useText();
  const types = useQuery(messageTypesQuery);
  const unread = useUnreadMessages(UNREAD_INTERVAL_MS);
  const { isPending, markAllRead } = useMarkAllRead();
  // Either sign is enough, the count or a message in the list. Before the first answer, `unread`
  // is undefined and the action is inactive.
  const hasUnread = Boolean(unread && (unread.noReadMsgCount > 0 || unread.userMessageList.length));
  // Checked in the click handler as well, since the class only changes the colour of the action.
  const canMarkRead = hasUnread && !isPending;
  const bar = (
    <NavigationBar
      title={t('home_messageInner')}
      trailing={
        <NavigationBarAction
          label={t('home_messageRead')}
          onClick={() => canMarkRead && void markAllRead()}
          className={canMarkRead ? '' : 'text-hint'}
        />
      }
    />
  );
  // Once the message types are loaded, each list has a pull-to-refresh of its own.
  const refresh = types.data ? {} : { onRefresh: () => types.refetch({ throwOnError: true }) };
  return (
    <PageFrame bar={bar} padding="none" scroll={false} {...refresh}>
      <LoadState of={types} loading={<CardListSkeleton cards={8} rows={0} />}>
        {(list) => <MessageTabs types={list} />}
      </LoadState>
    </PageFrame>
  );
}

/**
 * Tabs need strings as values, so the numeric `tid` is converted here and back again for
 * `MessageList`.
 */
function MessageTabs({ types }: { readonly types: readonly MessageType[] }) {
  const tabs = types.map(({ tid, title }) => ({ value: String(tid), label: title }));
  // The first type is selected on mount, which works because the types are already loaded by then.
  // With no types, the value is an empty string that matches no tab.
  const [tab, setTab] = useState(tabs[0]?.value ?? '');
  return (
    <Tabs tabs={tabs} value={tab} onChange={setTab}>
      <TabBar size="small" />
      <TabPages>{(type) => <MessageList type={Number(type)} />}</TabPages>
    </Tabs>
  );
}
