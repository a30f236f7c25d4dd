import { useState } from 'react';
import { type KnownAddress, renameRecentAddressAction } from '@/data/addressBook';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { AddressRow } from '@/views/addressBook';
import { RemarkField } from './RemarkField';
import { useSave } from './useSave';

export function RecentAddressEditor({ address }: { readonly address: KnownAddress }) {
  const t = useText();
  const [remark, setRemark] = useState(address.remark);
  const { isBusy, save } = useSave();
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_editAddressPageTitle')} />}
      footer={
        <Button
          label={t('assets_save')}
          loading={isBusy}
          onClick={() => save(renameRecentAddressAction(address, remark.trim()))}
        />
      }
    >
      <div className="space-y-4 py-3">
        <Card className="px-4 *:border-0">
          <AddressRow address={address} showsCoin />
        </Card>
        <RemarkField value={remark} onChange={setRemark} />
      </div>
    </PageFrame>
  );
}
