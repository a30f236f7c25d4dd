import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface ManualOrderLinkProps {
  readonly symbol: string | undefined;
  /** Functions that close everything above the futures page, without sending anything. */
  readonly closeFunctions: readonly (() => void)[];
}

/** Link from advised orders to the futures page, where users can place their own. */
export function ManualOrderLink({ symbol, closeFunctions }: ManualOrderLinkProps) {
  const t = useText();
  const leave = () => {
    for (const close of closeFunctions) close();
    void go(mainLocation('futures'), symbol ? { symbol } : undefined);
  };
  return (
    <PressableSurface onClick={leave} className="touch-target rounded px-1 font-medium text-14">
      {t('ai_aiCustomizeAction')}
    </PressableSurface>
  );
}
