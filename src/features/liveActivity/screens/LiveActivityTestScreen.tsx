import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/** Tells the user that the lock screen's live activity can be tested only in debug builds. */
export function LiveActivityTestScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('liveActivity_title')} />}>
      <p className="grid h-full place-items-center text-center">{t('liveActivity_onlyInDebug')}</p>
    </PageFrame>
  );
}
