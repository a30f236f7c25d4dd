import { useQuery } from '@tanstack/react-query';
import { Wallet } from 'lucide-react';
import { useLiveCopies } from '@/data/copying/copies';
import { assetCheck } from '@/data/copying/leading';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Divider } from '@/ui-kit/Divider/Divider';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PhotoTiles } from '@/ui-kit/PhotoTiles/PhotoTiles';
import { AssetRequirement, isRich } from '../application/AssetRequirement';
import { addProof, MOST_PROOFS, removeProof, useDraft } from '../application/draft';
import { Photos } from '../application/ProfileFields';
import { StepHeader } from '../application/StepHeader';

/** To lead others one needs some money; proofs of how one trades help. */
export function ApplyAssetsScreen() {
  const t = useText();
  useLiveCopies();
  const assets = useQuery(assetCheck);
  const { proofs } = useDraft();
  const title = t('trade_uploadDocsOptional');
  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_applyForTrader', { name: t('common_appName') })} />}
      footer={
        <Button
          label={t('mine_nextStep')}
          onClick={isRich(assets.data) ? () => push('/futuresCopyApplyTraderStep2') : undefined}
        />
      }
    >
      <StepHeader step={1} icon={Wallet} tips={t('trade_verifyAssetIsMetReq')} />
      <LoadState compact of={assets} loading={<AssetRequirement />}>
        {(check) => <AssetRequirement check={check} />}
      </LoadState>
      <Divider className="my-5" />
      <Photos title={title}>
        <p className="mb-3 text-12 text-secondary">{t('trade_uploadTradeRecordTips')}</p>
        <PhotoTiles
          photos={proofs.map(({ preview }) => preview)}
          most={MOST_PROOFS}
          addLabel={title}
          onAdd={() => void addProof()}
          onRemove={removeProof}
        />
      </Photos>
    </PageFrame>
  );
}
