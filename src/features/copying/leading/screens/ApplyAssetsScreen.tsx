import { useQuery } from '@tanstack/react-query';
import { Wallet } from 'lucide-react';
import { useLiveCopies } from '@/data/copying/copies';
import { assetCheckQuery } from '@/data/copying/leading';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Divider } from '@/ui-kit/Divider/Divider';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PhotoTiles } from '@/ui-kit/PhotoTiles/PhotoTiles';
import { AssetRequirement, hasEnoughAssets } from '../application/AssetRequirement';
import { addScreenshot, MAX_SCREENSHOTS, removeScreenshot, useDraft } from '../application/draft';
import { PhotoSection } from '../application/ProfileFields';
import { StepHeader } from '../application/StepHeader';

/**
 * First step of the application to become a lead trader: minimum assets, and optional screenshots
 * of past trades.
 */
export function ApplyAssetsScreen() {
  const t = useText();
  useLiveCopies();
  const assets = useQuery(assetCheckQuery);
  const { screenshots } = useDraft();
  const title = t('trade_uploadDocsOptional');
  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_applyForTrader', { name: t('common_appName') })} />}
      footer={
        <Button
          label={t('mine_nextStep')}
          onClick={
            hasEnoughAssets(assets.data) ? () => push('/futuresCopyApplyTraderStep2') : undefined
          }
        />
      }
    >
      <StepHeader step={1} icon={Wallet} tips={t('trade_verifyAssetIsMetReq')} />
      <LoadState compact of={assets} loading={<AssetRequirement />}>
        {(check) => <AssetRequirement check={check} />}
      </LoadState>
      <Divider className="my-5" />
      <PhotoSection title={title}>
        <p className="mb-3 text-12 text-secondary">{t('trade_uploadTradeRecordTips')}</p>
        <PhotoTiles
          photos={screenshots.map(({ preview }) => preview)}
          maxPhotos={MAX_SCREENSHOTS}
          addLabel={title}
          onAdd={() => void addScreenshot()}
          onRemove={removeScreenshot}
        />
      </PhotoSection>
    </PageFrame>
  );
}
