import type { LucideIcon } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { usePage } from '../view/PageContext';

interface MessagePageProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly text: string;
  readonly onRetry?: (() => void) | undefined;
}

/** A page that has nothing to show but the reason, and the ways on. */
export function MessagePage({ icon, title, text, onRetry }: MessagePageProps) {
  const t = useText();
  const { canClose, close } = usePage();
  return (
    <div className="flex h-full flex-col items-center justify-center p-8 text-center">
      <Icon icon={icon} size={48} className="text-tertiary" />
      <h1 className="mt-5 font-bold text-18">{title}</h1>
      <p className="mt-2 max-w-72 text-14 text-secondary">{text}</p>
      <div className="mt-8 flex w-full max-w-72 flex-col gap-3">
        {onRetry && (
          <button
            type="button"
            onClick={onRetry}
            className="h-11 rounded-full bg-strong font-medium text-14 text-on-strong"
          >
            {t('navigation_retry')}
          </button>
        )}
        {canClose && (
          <button
            type="button"
            onClick={() => close()}
            className="h-11 rounded-full bg-fill font-medium text-14"
          >
            {t('navigation_back')}
          </button>
        )}
      </div>
    </div>
  );
}
