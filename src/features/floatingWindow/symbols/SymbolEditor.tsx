/*
 * Lists the symbols of the floating window, with controls to delete, pin and reorder them. The
 * component keeps no copy of the list: `useWindowSymbols` supplies it, the actions call the data
 * functions directly, and the changed list comes back through the hook. Adding symbols happens on
 * a page of its own, which the button in the section title opens.
 */
import { ArrowUpToLine, Trash2 } from 'lucide-react';
import {
  moveWindowSymbol,
  pinWindowSymbol,
  removeWindowSymbol,
  useWindowSymbols,
  windowSymbolKey,
} from '@/data/floatingWindow';
import type { SymbolRef } from '@/data/markets';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { DragHandle } from '@/ui-kit/MotionList/DragHandle';
import { MotionList } from '@/ui-kit/MotionList/MotionList';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { SymbolName } from '@/views/markets';

/** List of the symbols in the floating window. Changes apply immediately. */
export function SymbolEditor() {
  const t = useText();
  // These items call the market `type`, while the rows and the functions to pin and remove take it
  // as `market`, so `renderItem` translates between them. `windowSymbolKey` identifies an item
  // while it is moved.
  const items = useWindowSymbols();
  return (
    <TitledSection
      title={t('launch_marketSelection')}
      actions={
        <PressableSurface
          onClick={() => push('/overlayWindowSymbols')}
          className="touch-target -me-1 rounded-lg px-1 font-medium text-14 text-accent"
        >
          {t('launch_add')}
        </PressableSurface>
      }
    >
      <div className="flex items-center py-2 text-12 text-tertiary">
        <span className="flex-1">{t('launch_coinPair')}</span>
        <span className="w-15 text-center">{t('launch_pinToTop')}</span>
        <span className="w-15 text-center">{t('launch_sort')}</span>
      </div>
      {items.length === 0 && <EmptyState compact className="py-8" />}
      <MotionList
        items={items}
        idOf={windowSymbolKey}
        grip="handle"
        onMove={moveWindowSymbol}
        renderItem={({ type, symbol }) => <SymbolRow market={type} symbol={symbol} />}
      />
    </TitledSection>
  );
}

/**
 * Keeps the gestures of a row apart: a tap on the name opens the menu, the arrow pins the symbol,
 * and dragging starts at the handle, as `grip` demands. The two right columns have to keep the
 * width `w-15` of the header cells above the list, or the captions no longer line up.
 */
function SymbolRow({ market, symbol }: SymbolRef) {
  const t = useText();
  return (
    <div className="flex h-14 items-center">
      <span className="min-w-0 flex-1">
        <PopupMenu
          align="start"
          trigger={
            <PressableSurface className="flex h-11 max-w-full items-center rounded-lg text-start">
              <SymbolName badges market={market} symbol={symbol} className="text-16" />
            </PressableSurface>
          }
          entries={[
            {
              label: t('launch_delete'),
              icon: Trash2,
              danger: true,
              // Takes effect as soon as the entry is chosen, with no further question. The market
              // is passed along because the same symbol can be listed for spot and futures.
              onSelect: () => removeWindowSymbol({ market, symbol }),
            },
          ]}
        />
      </span>
      <span className="grid w-15 place-items-center text-tertiary">
        <IconButton
          icon={ArrowUpToLine}
          label={`${t('launch_pinToTop')} ${symbol}`}
          onClick={() => pinWindowSymbol({ market, symbol })}
        />
      </span>
      <span className="grid w-15 place-items-center">
        <DragHandle name={symbol} />
      </span>
    </div>
  );
}
