import { Hourglass } from 'lucide-react';
import { useText } from '@/texts';
import { MessagePage } from './ErrorPage';

/** Stands in for a screen that no feature has built yet. */
export function LaterPage() {
  const t = useText();
  return (
    <MessagePage
      icon={Hourglass}
      title={t('navigation_laterTitle')}
      text={t('navigation_laterText')}
    />
  );
}
