import type { ReactNode } from 'react';
import { type QuickEntry, useQuickEntries } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { EntryIcon, openEntry } from '@/views/quickEntries';
import { AssistantMark } from '../AssistantMark';
import { usePanel } from '../panel/PanelContext';

/**
 * Column next to the conversations, with links to the user's profile and to other parts of the app.
 */
export function ShortcutRail() {
  const t = useText();
  const panel = usePanel();
  const user = useUser();
  const { data } = useQuickEntries();
  const open = (entry: QuickEntry) => {
    panel.close();
    openEntry(entry);
  };
  const openProfile = () => {
    panel.close();
    void push('/personal');
  };
  return (
    <nav className="flex w-16 shrink-0 flex-col items-center gap-3 overflow-y-auto bg-fill px-1 py-4 [scrollbar-width:none]">
      <PressableSurface
        aria-label={t('ai_profile')}
        onClick={openProfile}
        className="touch-target rounded-full"
      >
        <Avatar source={user?.avatarUrl} name={user?.nickName} size={32} />
      </PressableSurface>
      <RailItem icon={<AssistantMark size={28} />} title="AI" isCurrent />
      {data?.selected.map((entry) => (
        <PressableSurface key={entry.id} onClick={() => open(entry)} className="w-full rounded-lg">
          <RailItem icon={<EntryIcon entry={entry} size={24} />} title={entry.title} />
        </PressableSurface>
      ))}
    </nav>
  );
}

interface RailItemProps {
  icon: ReactNode;
  title: string;
  isCurrent?: boolean;
}

const RailItem = ({ icon, title, isCurrent = false }: RailItemProps) => (
  <span
    className={`flex w-full flex-col items-center gap-1 py-1 text-center font-medium text-10 ${isCurrent ? 'border-line-strong border-y py-3 text-primary' : 'text-secondary'}`}
  >
    {icon}
    <ShrinkText wraps min={8} className="max-w-full">
      {title}
    </ShrinkText>
  </span>
);
