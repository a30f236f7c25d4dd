import { ArrowLeft, MessageSquarePlus, PanelLeft } from 'lucide-react';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { GuideStep } from '../guide/GuideStep';

interface PanelHeaderProps {
  /** Whether the drawer covers the chat. */
  isDrawerOpen: boolean;
  onDrawerChange: (isOpen: boolean) => void;
  onNewChat: () => void;
}

export function PanelHeader({ isDrawerOpen, onDrawerChange, onNewChat }: PanelHeaderProps) {
  const t = useText();
  return (
    <header className="flex h-11 shrink-0 items-center justify-between px-3">
      {isDrawerOpen ? (
        <IconButton icon={ArrowLeft} label={t('kit_back')} onClick={() => onDrawerChange(false)} />
      ) : (
        <GuideStep
          order={5}
          padding={4}
          radius={12}
          cardWidth={292}
          title={t('ai_guidStep4Contents')}
        >
          <IconButton
            icon={PanelLeft}
            label={t('ai_conversations')}
            onClick={() => onDrawerChange(true)}
          />
        </GuideStep>
      )}
      <h2 className="bg-linear-to-r from-[#0091fa] via-[#08c0fc] to-[#0feffe] bg-clip-text font-bold text-14 text-transparent">
        Tembix AI
      </h2>
      <IconButton
        icon={MessageSquarePlus}
        label={t('ai_newSession')}
        onClick={onNewChat}
        className={isDrawerOpen ? 'invisible' : ''}
      />
    </header>
  );
}
