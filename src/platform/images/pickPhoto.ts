function chooseFile(source: 'album' | 'camera'): Promise<File | null> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  input.hidden = true;
  if (source === 'camera') input.setAttribute('capture', 'environment');
  return new Promise((resolve) => {
    const finish = () => {
      input.remove();
      resolve(input.files?.[0] ?? null);
    };
    input.onchange = finish;
    input.oncancel = finish;
    input.click();
    // Safari forgets an input that isn't in the document, and the photo with it. Append it only
    // after the click: an open sheet would mistake that for a click outside, and close.
    document.body.append(input);
  });
}

/**
 * Lets the user choose one picture. Returns null if they choose none. Opens the system's file
 * chooser, in the native shell too, so that the app needs no permission for the photo gallery.
 */
export const pickPhoto = () => chooseFile('album');

/** Opens the phone's camera, or the file chooser on devices without a camera. */
export const takePhoto = () => chooseFile('camera');
