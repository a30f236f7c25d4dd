import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardHome } from '../home/CardHome';

/** The user's cards on a page of their own. The assets page shows the same content on a tab. */
export function HomeScreen() {
  const t = useText();
  return (
    <PageFrame padding="none" scroll={false} bar={<NavigationBar title={t('assets_cardTitle')} />}>
      <CardHome />
    </PageFrame>
  );
}
