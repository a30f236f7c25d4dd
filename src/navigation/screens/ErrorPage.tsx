import { CircleAlert, type LucideIcon, SearchX } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { mainLocation } from '../mainTabs';
import { go } from '../navigate';

interface MessagePageProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly text: string;
  /** The way on, where there is one besides going back. */
  readonly action?: ReactNode;
}

/** A page that has nothing to show but the reason. */
function MessagePage({ icon, title, text, action }: MessagePageProps) {
  return (
    <PageFrame bar={<NavigationBar />} scroll={false}>
      <div className="m-auto flex w-full max-w-72 flex-col items-center gap-2 pb-16 text-center">
        <Icon icon={icon} size={48} className="mb-3 text-tertiary" />
        <h1 className="font-bold text-18">{title}</h1>
        <p className="mb-6 text-14 text-secondary">{text}</p>
        {action}
      </div>
    </PageFrame>
  );
}

/** For a location that names no page, and, with `onRetry`, for a screen that failed. */
export function ErrorPage({ onRetry }: { readonly onRetry?: () => void }) {
  const t = useText();
  if (!onRetry) {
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
  return (
    <MessagePage
      icon={CircleAlert}
      title={t('navigation_failedTitle')}
      text={t('navigation_failedText')}
      action={<Button label={t('navigation_retry')} onClick={onRetry} />}
    />
  );
}
