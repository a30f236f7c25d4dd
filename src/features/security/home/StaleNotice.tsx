import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

/** Warns that the displayed data may be outdated, because the exchange can't be reached. */
export function StaleNotice({ onRetry }: { readonly onRetry: () => unknown }) {
  const t = useText();
  return (
    <div className="pt-3">
      <TipsBar>
        {t('security_maybeStale')}{' '}
        <PressableSurface
          onClick={() => void onRetry()}
          className="touch-target rounded-xs font-medium text-accent"
        >
          {t('common_reload')}
        </PressableSurface>
      </TipsBar>
    </div>
  );
}
