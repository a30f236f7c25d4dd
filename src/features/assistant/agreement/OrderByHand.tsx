import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface OrderByHandProps {
  readonly symbol: string | undefined;
  /** Closes the sheet, without anything being sent. */
  readonly onLeave: () => void;
}

/** Leads from advised orders to the page where the user makes their own. */
export function OrderByHand({ symbol, onLeave }: OrderByHandProps) {
  const t = useText();
  const leave = () => {
    onLeave();
    void go(mainLocation('futures'), symbol ? { symbol } : undefined);
  };
  return (
    <PressableSurface onClick={leave} className="touch-target rounded px-1 font-medium text-14">
      {t('ai_aiCustomizeAction')}
    </PressableSurface>
  );
}
