/**
 * Called once the first screen is displayed, so that the first sheet opens as fast as later ones.
 * Error messages and the way back from a blocked page must also be available after the connection
 * is lost.
 */
export const preloadOverlays = async () => {
  await import('../Toast/ToastMessage');
  await import('../Sheet/Sheet');
  await import('../ConfirmDialog/ConfirmDialog');
  await import('../LoadingOverlay/LateRequestNotice');
};
