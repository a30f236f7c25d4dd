import { push, type ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CopyPage } from '../CopyPage';

export function CurrentCopyScreen({ uid }: ScreenProps<'/futuresCopierCurrentCopyDetailsScreen'>) {
  const t = useText();
  return (
    <CopyPage
      uid={uid}
      isRunning
      parts={['info', 'positions', 'closed', 'money']}
      footer={
        <Button
          label={t('trade_editCopy')}
          onClick={() => push('/futuresCopierEditCopyScreen', { uid })}
        />
      }
    />
  );
}
