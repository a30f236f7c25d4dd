import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ThemeTile } from '../settings/ThemeTile';

export function ThemesScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('mine_themes')} />}>
      <h2 className="my-3 font-medium text-12 text-secondary">{t('mine_pattern')}</h2>
      <div className="grid grid-cols-3 gap-3">
        <ThemeTile mode="system" />
        <ThemeTile mode="light" />
        <ThemeTile mode="dark" />
      </div>
    </PageFrame>
  );
}
