import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface OrderByHandProps {
  readonly symbol: string | undefined;
  /** What lies over the page: it goes without anything being sent. */
  readonly closings: readonly (() => void)[];
}

/** Leads from advised orders to the page where the user makes their own. */
export function OrderByHand({ symbol, closings }: OrderByHandProps) {
  const t = useText();
  const leave = () => {
    for (const close of closings) close();
    void go(mainLocation('futures'), symbol ? { symbol } : undefined);
  };
  return (
    <PressableSurface onClick={leave} className="touch-target rounded px-1 font-medium text-14">
      {t('ai_aiCustomizeAction')}
    </PressableSurface>
  );
}
