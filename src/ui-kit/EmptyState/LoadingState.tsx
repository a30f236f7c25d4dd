import { useText } from '@/texts';
import { BarLoadingIndicator } from '../BarLoadingIndicator/BarLoadingIndicator';

/** Where content is on its way and its shape isn't known; where it is, a skeleton is calmer. */
export function LoadingState({ className = 'py-12' }: { className?: string }) {
  const t = useText();
  return (
    <div
      role="status"
      aria-label={t('kit_loading')}
      className={`flex justify-center text-primary ${className}`}
    >
      <BarLoadingIndicator size={32} />
    </div>
  );
}
