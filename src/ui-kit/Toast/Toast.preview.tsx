import { Button } from '../Button/Button';
import { copyAndConfirm } from '../copyAndConfirm';
import { showLoading } from '../LoadingOverlay/showLoading';
import type { Preview } from '../preview/Preview';
import { showToast, showToastUntilRead } from './showToast';

const LONG =
  'The withdrawal address is not on your list of trusted addresses. Add it first, then try again.';

const preview: Preview = {
  text: <Button kind="outlined" label="Text" onClick={() => showToast('网络请求失败')} />,
  'long text': <Button kind="outlined" label="Long text" onClick={() => showToast(LONG)} />,
  success: (
    <Button kind="outlined" label="Success" onClick={() => showToast('已保存', 'success')} />
  ),
  warning: <Button kind="outlined" label="Warning" onClick={() => showToast(LONG, 'warning')} />,
  unread: (
    <Button
      kind="outlined"
      label="Two unread messages"
      onClick={() => [LONG, '已保存'].forEach((text) => void showToastUntilRead(text, 'success'))}
    />
  ),
  copy: <Button kind="outlined" label="Copy" onClick={() => copyAndConfirm('0x12ab')} />,
  loading: (
    <Button
      kind="outlined"
      label="Two seconds of loading"
      onClick={() => setTimeout(showLoading(), 2000)}
    />
  ),
};

export default preview;
