import { Component, type ReactNode } from 'react';
import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { showToast } from '../Toast/showToast';

interface Props {
  readonly onFailure: () => void;
  readonly children: ReactNode;
}

/** Removes an overlay that fails to render, and shows an error message. The page below stays. */
export class OverlayErrorBoundary extends Component<Props, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    log.error(`Displaying an overlay failed: ${describeError(error)}`);
    showToast(l10nTranslate('common_loadError'));
    this.props.onFailure();
  }

  override render() {
    return !this.state.failed && this.props.children;
  }
}
