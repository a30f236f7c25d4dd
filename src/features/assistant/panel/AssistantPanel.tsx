import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import { useIsSignedIn, useSession } from '@/session';
import { useAppLocale, useText } from '@/texts';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { TwoHeightSheet } from '@/ui-kit/Sheet/TwoHeightSheet';
import { ChatList } from '../chat/ChatList';
import { isTurnInFlight } from '../chat/ChatState';
import { showNewChat, useDisplayedChat } from '../chat/chats';
import { resumeChats } from '../chat/resumeChats';
import { showConversation } from '../chat/showConversation';
import { ChatDrawer } from '../conversations/ChatDrawer';
import type { Conversation } from '../conversations/conversationsQuery';
import { useOnboarding } from '../guide/useOnboarding';
import { InputArea } from '../input/InputArea';
import { useOpenSignIn } from '../input/useOpenSignIn';
import { GuestWelcome } from './GuestWelcome';
import { PanelContext } from './PanelContext';
import { PanelHeader } from './PanelHeader';
import './panel.css';

interface AssistantPanelProps extends OverlayControl<void> {
  opener: RefObject<HTMLElement | null>;
  /** Point from which the panel grows when it opens, as a CSS `transform-origin`. */
  origin: string;
  /** Whether the tour that has opened the panel continues in it. */
  isGuided: boolean;
}

export function AssistantPanel({
  opener,
  origin,
  isGuided,
  open,
  onClose,
  onClosed,
}: AssistantPanelProps) {
  const t = useText();
  const [isLow, setLow] = useState(false);
  return (
    <PanelContext value={{ close: onClose, expand: () => setLow(false) }}>
      <TwoHeightSheet
        open={open}
        onClose={onClose}
        onClosed={onClosed}
        isLow={isLow}
        opener={opener}
        origin={origin}
        label={t('ai_panel')}
        onLowChange={setLow}
        className="assistant-panel"
      >
        <PanelContent isGuided={isGuided} onExpand={() => setLow(false)} />
      </TwoHeightSheet>
    </PanelContext>
  );
}

interface PanelContentProps {
  isGuided: boolean;
  onExpand: () => void;
}

function PanelContent({ isGuided, onExpand }: PanelContentProps) {
  const isSignedIn = useIsSignedIn();
  const openSignIn = useOpenSignIn();
  const chat = useDisplayedChat();
  const [isDrawerOpen, setDrawer] = useState(false);
  useBackHandler(isDrawerOpen, () => setDrawer(false));
  const locale = useAppLocale();
  const uid = useSession((session) => session.uid);
  const resume = useEffectEvent(() => isSignedIn && resumeChats());
  // biome-ignore lint/correctness/useExhaustiveDependencies: reload for another user or language
  useEffect(() => void resume(), [locale, uid]);
  useOnboarding(isGuided);

  const changeDrawer = (isOpen: boolean) => {
    if (isOpen) onExpand();
    setDrawer(isOpen);
  };
  const startNewChat = () => {
    if (!isSignedIn) return openSignIn();
    setDrawer(false);
    showNewChat();
  };
  const openConversation = (conversation: Conversation) => {
    setDrawer(false);
    showConversation(conversation);
  };
  return (
    <>
      <PanelHeader
        isDrawerOpen={isDrawerOpen}
        onDrawerChange={changeDrawer}
        onNewChat={startNewChat}
      />
      <div className="relative flex min-h-0 flex-1 flex-col overflow-hidden">
        {isSignedIn ? (
          <div
            role="log"
            aria-busy={chat?.turns.some(isTurnInFlight)}
            className="min-h-0 flex-1 px-3 pt-3"
          >
            {chat && <ChatList key={chat.key} chat={chat} />}
          </div>
        ) : (
          <GuestWelcome />
        )}
        <InputArea />
        <ChatDrawer isOpen={isDrawerOpen} onChoose={openConversation} onNewChat={startNewChat} />
      </div>
    </>
  );
}
