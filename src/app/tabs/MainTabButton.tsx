import type { ComponentProps } from 'react';
import type { MainTab } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { tabIcons } from './tabIcons';

interface MainTabButtonProps extends ComponentProps<'button'> {
  readonly tab: MainTab;
}

export function MainTabButton({ tab, ...button }: MainTabButtonProps) {
  const t = useText();
  return (
    <PressableSurface {...button} className="main-tab">
      <Icon icon={tabIcons[tab]} size={24} />
      <span className="max-w-full truncate">{t(`launch_${tab}`)}</span>
    </PressableSurface>
  );
}
