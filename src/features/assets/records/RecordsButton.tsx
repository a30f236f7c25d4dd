import { ScrollText } from 'lucide-react';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { openAccountRecords } from './openAccountRecords';

/** The way to all records. */
export function RecordsButton() {
  const t = useText();
  return (
    <IconButton
      icon={ScrollText}
      label={t('assets_spotRecords')}
      onClick={() => openAccountRecords('spot', { isDetailed: true })}
    />
  );
}
