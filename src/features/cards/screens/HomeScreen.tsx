import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardHome } from '../home/CardHome';

/** The cards as a page of their own; among the assets they have a tab. */
export function HomeScreen() {
  const t = useText();
  return (
    <PageFrame padding="none" scroll={false} bar={<NavigationBar title={t('assets_cardTitle')} />}>
      <CardHome />
    </PageFrame>
  );
}
