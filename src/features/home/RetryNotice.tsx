import { useText } from '@/texts';
import { ReloadButton } from '@/ui-kit/LoadState/ReloadButton';

/**
 * Error message and retry button for a part of the page. Fills its parent, so that the layout
 * doesn't shift.
 */
export function RetryNotice({ onRetry }: { readonly onRetry: () => unknown }) {
  const t = useText();
  return (
    <div className="flex size-full items-center justify-center gap-3 px-4 text-12 text-secondary">
      {t('common_loadError')}
      <ReloadButton onReload={onRetry} />
    </div>
  );
}
