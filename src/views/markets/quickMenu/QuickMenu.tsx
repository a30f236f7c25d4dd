/*
 * Draws a market row again at its place on the screen, above a blurred backdrop, together with a
 * panel of actions for its symbol. The position was measured when the menu was opened and decides
 * whether the panel goes below or above the row. Each action closes the menu through the overlay's
 * control before it runs.
 */
import { Dialog } from '@base-ui/react/dialog';
import { CandlestickChart, type LucideIcon, Share2 } from 'lucide-react';
import { go, mainLocation } from '@/navigation';
import { useStoredSetting } from '@/platform/storage';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { useOverlayContainer } from '@/ui-kit/overlays/OverlayContainerContext';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { useModal } from '@/ui-kit/overlays/useModal';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { MarketRowContent, type MarketRowOptions } from '../rows/MarketRowContent';
import { rowIconSetting } from '../rows/rowIconSetting';
import { sharePrice } from '../share/sharePrice';
import { FavouriteColourChoice } from './FavouriteColourChoice';
import './quickMenu.css';

/** Height in pixels, including the row of favourite colours. */
const PANEL_HEIGHT = 170;

interface QuickMenuProps {
  readonly rowOptions: MarketRowOptions;
  /** Position of the row on the screen. */
  readonly rowPosition: DOMRect;
  readonly control: OverlayControl<void>;
}

/**
 * The remaining fields of `control` go to `useModal`, while `close` is taken out for the actions.
 * The row is drawn with `compact` off, so even a menu opened in a picker shows the price in the
 * user's own currency.
 */
export function QuickMenu({
  rowOptions,
  rowPosition,
  control: { close, ...control },
}: QuickMenuProps) {
  const t = useText();
  const showsIcon = useStoredSetting(rowIconSetting) === 1;
  // An explicit `offersTrading` wins. Without one, a compact row counts as part of a picker and
  // gets no trade entry, while other rows get one.
  const { market, symbol, compact: isInPicker = false, offersTrading = !isInPicker } = rowOptions;
  // With a window height of 800, a row ending at 650 needs 650 + 170 = 820, so the panel goes
  // above it. A row ending at 600 needs 770, so the panel goes below. When above, the menu is
  // anchored by its bottom edge and its order is reversed, which keeps the copy of the row exactly
  // over the original.
  const isAbove = rowPosition.bottom + PANEL_HEIGHT > innerHeight;
  // Builds a click handler. The menu closes first, so it doesn't stay above the page or sheet that
  // the action opens, and the result of the action isn't awaited.
  const run = (action: () => unknown) => () => {
    close();
    void action();
  };
  const isSpot = market === 'spot';
  // Markets other than spot share the futures page.
  const trade = () => go(mainLocation(isSpot ? 'spot' : 'futures'), { symbol });
  return (
    <Dialog.Root {...useModal(control)}>
      <Dialog.Portal container={useOverlayContainer()}>
        <Dialog.Backdrop forceRender className="overlay-backdrop backdrop-blur-[3px]" />
        <Dialog.Popup
          aria-label={symbol}
          className={`quick-menu ${isAbove ? 'flex-col-reverse' : 'flex-col'}`}
          style={{
            left: rowPosition.left,
            width: rowPosition.width,
            ...(isAbove ? { bottom: innerHeight - rowPosition.bottom } : { top: rowPosition.top }),
          }}
        >
          <div className="quick-menu-row">
            <MarketRowContent {...rowOptions} compact={false} showsIcon={showsIcon} />
          </div>
          <div className="quick-menu-panel">
            {useIsSignedIn() && (
              <FavouriteColourChoice market={market} symbol={symbol} onChosen={() => close()} />
            )}
            {/* Left out in most pickers, where a tap on the row leads to the trade page anyway. */}
            {offersTrading && (
              <Entry icon={CandlestickChart} onClick={run(trade)}>
                {t(isSpot ? 'market_personalSpotTrading' : 'market_personalContractTrading')}
              </Entry>
            )}
            <Entry icon={Share2} onClick={run(() => sharePrice({ market, symbol }))}>
              {t('market_contextSharePrice')}
            </Entry>
          </div>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

interface EntryProps {
  readonly icon: LucideIcon;
  readonly onClick: () => void;
  readonly children: string;
}

const Entry = ({ icon, onClick, children }: EntryProps) => (
  <PressableSurface
    onClick={onClick}
    className="flex h-11 w-full items-center gap-3 px-4 text-start text-14"
  >
    <Icon icon={icon} size={18} />
    {children}
  </PressableSurface>
);
