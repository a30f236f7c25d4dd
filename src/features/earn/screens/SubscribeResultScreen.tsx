import { coinLabel } from '@/data/assets/display';
import { dispatchDeepLink, popBackTo, push, type ScreenProps, usePage } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { ResultFrame } from '../ResultFrame';

export function SubscribeResultScreen({ result }: ScreenProps<'/earnSubscribeResultScreen'>) {
  const t = useText();
  const { close } = usePage();
  const { coin, amount, failure, positionId } = result;
  const isSuccess = failure === null;
  const openPosition = () => {
    popBackTo('/');
    if (positionId) void push('/earnPositionDetailScreen', { positionId });
    else dispatchDeepLink('earn');
  };
  return (
    <ResultFrame
      title={t('assets_subscribeResult')}
      isSuccess={isSuccess}
      text={t(isSuccess ? 'assets_subscribeSuccess' : 'assets_subscribeFailed')}
      footer={
        <TwoButtonBar
          secondary={{ label: t('assets_back'), onClick: () => close() }}
          primary={
            isSuccess
              ? { label: t('assets_spotDetailsAnalyticsViewAction'), onClick: openPosition }
              : undefined
          }
        />
      }
    >
      <Card className="space-y-4 p-4">
        {isSuccess ? (
          <>
            <LabelledValue label={t('assets_coin')} value={coinLabel(coin)} />
            <LabelledValue label={t('assets_quantity')} value={amount} />
          </>
        ) : (
          <>
            <p className="text-12 text-secondary">{t('assets_failedReason')}</p>
            <p className="text-14">{failure}</p>
          </>
        )}
      </Card>
    </ResultFrame>
  );
}
