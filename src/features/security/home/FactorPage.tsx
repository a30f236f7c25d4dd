import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { Tag } from '@/ui-kit/Tag/Tag';

interface FactorPageProps {
  readonly title: string;
  readonly icon: LucideIcon;
  readonly isLinked: boolean;
  /** What it does for the account. */
  readonly tips: string;
  /** Rows: what can be done with it. */
  readonly children: ReactNode;
}

/** One way to prove who the user is: whether the account has it, and what can be changed. */
export function FactorPage({ title, icon, isLinked, tips, children }: FactorPageProps) {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={title} />}>
      <div className="flex flex-col items-center gap-3 pt-8 pb-3">
        <span
          className={`grid size-16 place-items-center rounded-full ${isLinked ? 'bg-success/12 text-success' : 'bg-fill text-secondary'}`}
        >
          <Icon icon={icon} size={30} />
        </span>
        <Tag tone={isLinked ? 'success' : 'neutral'}>
          {t(isLinked ? 'mine_secureBinding' : 'mine_secureUnbinding')}
        </Tag>
      </div>
      <SettingsList note={tips}>{children}</SettingsList>
    </PageFrame>
  );
}
