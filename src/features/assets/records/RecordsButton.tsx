/*
 * Renders an icon button whose tap calls openAccountRecords for the spot account with
 * `showsAccounts` set. It has no props or state.
 */
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { openAccountRecords } from './openAccountRecords';

export function RecordsButton() {
  const t = useText();
  return (
    <IconButton
      icon={ASSET_ACTION_ICONS.records}
      label={t('assets_spotRecords')}
      onClick={() => openAccountRecords('spot', { showsAccounts: true })}
    />
  );
}
