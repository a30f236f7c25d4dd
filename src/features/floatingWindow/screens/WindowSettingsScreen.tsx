import {
  PAGE_SIZES,
  setItemsPerPage,
  setOpacity,
  switchWindow,
  useWindowConfig,
  windowHolder,
} from '@/data/floatingWindow';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { SymbolEditor } from '../symbols/SymbolEditor';

const FIFTHS = [20, 40, 60, 80, 100];

/** The small window with prices that stays over other apps. */
export function WindowSettingsScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('launch_settingsOverlayWindow')} />}>
      {windowHolder() ? (
        <Settings />
      ) : (
        <EmptyState text={t('floatingWindow_notHere')} className="py-16" />
      )}
    </PageFrame>
  );
}

function Settings() {
  const t = useText();
  const holder = windowHolder();
  const { enabled, opacity, itemsPerPage } = useWindowConfig();
  const chooseSize = async () => {
    const chosen = await chooseOption({
      title: t('launch_displayCount'),
      options: PAGE_SIZES.map(String),
      selected: PAGE_SIZES.indexOf(itemsPerPage),
    });
    const size = PAGE_SIZES[chosen ?? -1];
    if (size) setItemsPerPage(size);
  };
  return (
    <>
      <SettingsList
        note={t(holder?.returns ? 'floatingWindow_note' : 'floatingWindow_browserNote')}
      >
        <SwitchRow
          title={t('launch_overlayWindowDisplay')}
          checked={enabled}
          onChange={switchWindow}
        />
        {holder?.seeThrough && (
          <div className="px-4 pt-3 pb-4">
            <div className="mb-3 font-medium text-14">{t('launch_opacity')}</div>
            <PercentStepSlider
              label={t('launch_opacity')}
              value={Math.round(opacity * 100)}
              marks={FIFTHS}
              markLabels
              onChange={(percent) => setOpacity(percent / 100)}
            />
          </div>
        )}
        <ListRow title={t('launch_displayCount')} value={itemsPerPage} onClick={chooseSize} />
      </SettingsList>
      <SymbolEditor />
    </>
  );
}
