import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface MessagePageProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly text: string;
  /** Buttons, if the user can do more than go back. */
  readonly action?: ReactNode;
}

export function MessagePage({ icon, title, text, action }: MessagePageProps) {
  return (
    <PageFrame bar={<NavigationBar />} scroll={false}>
      <div className="m-auto flex w-full max-w-72 flex-col items-center gap-2 pb-16 text-center">
        <Icon icon={icon} size={48} className="mb-3 text-tertiary" />
        <h1 className="font-bold text-18">{title}</h1>
        <p className="mb-6 text-14 text-secondary">{text}</p>
        {action}
      </div>
    </PageFrame>
  );
}
