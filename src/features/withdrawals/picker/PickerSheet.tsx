/*
 * Shows a full-height sheet with a saved and a recent tab above two buttons, and leaves the lists
 * and the actions to the caller. `openPicker` passes its `close` function to the caller's
 * callback, which connects it to the rows and buttons. The value given to `close` is what the
 * caller receives as the choice.
 */
import { type ReactNode, useState } from 'react';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';

type List = 'saved' | 'recent';

/**
 * Both titles are text keys, which `Picker` translates when it renders.
 */
interface PickerProps {
  readonly recentTitle: string;
  readonly manageTitle: string;
  /**
   * Called with the tab of the page being rendered, which needn't be the selected tab.
   */
  readonly renderList: (list: List) => ReactNode;
  readonly onAdd: () => void;
  readonly onManage: () => void;
}

function Picker({ recentTitle, manageTitle, renderList, onAdd, onManage }: PickerProps) {
  const t = useText();
  const [list, setList] = useState<List>('saved');
  return (
    <>
      <Tabs
        tabs={[
          { value: 'saved', label: t('assets_dwAddressBook') },
          { value: 'recent', label: t(recentTitle) },
        ]}
        value={list}
        onChange={setList}
      >
        <TabBar fill size="small" />
        <TabPages<List>>
          {(pageList) => (
            <div className="page-scroller h-full overflow-y-auto overscroll-contain px-4">
              {renderList(pageList)}
            </div>
          )}
        </TabPages>
      </Tabs>
      <div className="flex shrink-0 gap-3 px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button kind="outlined" label={t(manageTitle)} onClick={onManage} />
        <Button label={t('common_addNew')} onClick={onAdd} />
      </div>
    </>
  );
}

/** Opens the sheet in which the user selects an address or a payee. */
export const openPicker = <T,>(picker: (close: (value: T) => void) => PickerProps) =>
  openSheet<T>({
    title: l10nTranslate('assets_dwSelectAddress'),
    height: 'full',
    padding: 'none',
    scroll: false,
    // The sheet's own scrolling is off because each tab page scrolls by itself, which keeps the
    // buttons in place below.
    content: (close) => <Picker {...picker(close)} />,
  });
