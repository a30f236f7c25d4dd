import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/** Only shows a message: developers test the lock screen's live activity in debug builds. */
export function LiveActivityTestScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('liveActivity_title')} />}>
      <p className="grid h-full place-items-center text-center">{t('liveActivity_onlyInDebug')}</p>
    </PageFrame>
  );
}
