import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { Tag } from '@/ui-kit/Tag/Tag';

interface FactorPageProps {
  readonly title: string;
  readonly icon: LucideIcon;
  readonly isLinked: boolean;
  /** Explains how the factor protects the account. */
  readonly tips: string;
  /** Rows with the actions for this factor. */
  readonly children: ReactNode;
}

/** Page for one verification factor: shows whether it is linked, and what can be changed. */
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
      <SettingsGroup note={tips}>{children}</SettingsGroup>
    </PageFrame>
  );
}
