import { SearchX } from 'lucide-react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { mainLocation } from '../mainTabs';
import { go } from '../navigate';
import { MessagePage } from './MessagePage';

export function NotFoundPage() {
  const t = useText();
  return (
    <MessagePage
      icon={SearchX}
      title={t('navigation_notFoundTitle')}
      text={t('navigation_notFoundText')}
      action={
        <Button label={t('navigation_toHome')} onClick={() => void go(mainLocation('home'))} />
      }
    />
  );
}
