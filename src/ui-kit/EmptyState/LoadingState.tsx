import { useText } from '@/texts';
import { Spinner } from '../Spinner/Spinner';

/** Where content is on its way and its shape isn't known; where it is, a skeleton is calmer. */
export function LoadingState({ className = 'py-12' }: { className?: string }) {
  const t = useText();
  return (
    <div
      role="status"
      aria-label={t('kit_loading')}
      className={`flex justify-center text-accent ${className}`}
    >
      <Spinner size={24} />
    </div>
  );
}
