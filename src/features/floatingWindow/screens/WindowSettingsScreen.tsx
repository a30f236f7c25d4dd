/*
 * Shows the switch, opacity, page size and symbols of the floating window if there is a host for
 * it, otherwise an empty state. Values come from `useWindowConfig` and changes go straight to the
 * setters, so there is no draft and no save step. The abilities of the host decide which note is
 * shown and whether the opacity can be set.
 */
import {
  floatingWindowHost,
  PAGE_SIZES,
  setItemsPerPage,
  setOpacity,
  setWindowEnabled,
  useWindowConfig,
} from '@/data/floatingWindow';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { SymbolEditor } from '../symbols/SymbolEditor';

/**
 * In percent, like the slider, while the config holds a fraction: 0.8 is shown as 80, and choosing
 * 60 sets 0.6. The value is rounded for the slider because a product such as 0.29 * 100 isn't
 * exactly 29.
 */
const OPACITY_MARKS = [20, 40, 60, 80, 100];

/** Settings of the floating window, which shows live prices on top of other apps. */
export function WindowSettingsScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('launch_settingsOverlayWindow')} />}>
      {floatingWindowHost() ? (
        <Settings />
      ) : (
        <EmptyState text={t('floatingWindow_notHere')} className="py-16" />
      )}
    </PageFrame>
  );
}

function Settings() {
  const t = useText();
  const host = floatingWindowHost();
  const { enabled, opacity, itemsPerPage } = useWindowConfig();
  // The option sheet works with positions, so the current size is turned into its index, and the
  // chosen index back into a size.
  const chooseSize = async () => {
    const index = await chooseOption({
      title: t('launch_displayCount'),
      options: PAGE_SIZES.map(String),
      selected: PAGE_SIZES.indexOf(itemsPerPage),
    });
    // Without a choice the index becomes -1, which finds no size, and the setting stays. `??`
    // keeps index 0, the first size, as a valid choice.
    const size = PAGE_SIZES[index ?? -1];
    if (size) setItemsPerPage(size);
  };
  return (
    <>
      <SettingsGroup
        note={t(host?.canReopenAtStart ? 'floatingWindow_note' : 'floatingWindow_browserNote')}
      >
        <SwitchRow
          title={t('launch_overlayWindowDisplay')}
          checked={enabled}
          onChange={setWindowEnabled}
        />
        {host?.canBeTransparent && (
          <div className="px-4 pt-3 pb-4">
            <div className="mb-3 font-medium text-14">{t('launch_opacity')}</div>
            <PercentStepSlider
              label={t('launch_opacity')}
              value={Math.round(opacity * 100)}
              marks={OPACITY_MARKS}
              markLabels
              onChange={(percent) => setOpacity(percent / 100)}
            />
          </div>
        )}
        <ListRow title={t('launch_displayCount')} value={itemsPerPage} onClick={chooseSize} />
      </SettingsGroup>
      <SymbolEditor />
    </>
  );
}
