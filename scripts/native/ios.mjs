import { createHash } from 'node:crypto';
import { cpSync, existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { server } from '../../capacitor.config.js';
import { editFile, insertAfter, replaceText } from './editFile.mjs';

const APP = 'ios/App/App';
const PROJECT = 'ios/App/App.xcodeproj/project.pbxproj';

/**
 * The app runs in the web view of iOS, which has the version of the system. So the oldest supported
 * Safari is also the oldest supported iOS.
 */
const MIN_IOS_VERSION = JSON.parse(
  readFileSync(new URL('../../src/app/build/oldestBrowsers.json', import.meta.url), 'utf8'),
).safari_ios;

/**
 * Returns the URL schemes that open the app: its own, and the one to which Google sign-in returns,
 * which is the client ID in reverse order.
 */
function linkSchemes({ VITE_GOOGLE_IOS_CLIENT_ID: googleClient }) {
  const schemes = [
    'tembix',
    ...(googleClient ? [googleClient.split('.').reverse().join('.')] : []),
  ];
  return schemes.map((scheme) => `<string>${scheme}</string>`).join('\n\t\t\t\t');
}

/** The test exchange uses plain HTTP, which iOS blocks by default. */
const PLAIN_HTTP = `
	<key>NSAppTransportSecurity</key>
	<dict>
		<key>NSAllowsArbitraryLoads</key>
		<true/>
	</dict>`;

const settings = () => `${server.cleartext ? PLAIN_HTTP : ''}
	<key>CFBundleURLTypes</key>
	<array>
		<dict>
			<key>CFBundleURLName</key>
			<string>com.tembix.app</string>
			<key>CFBundleURLSchemes</key>
			<array>
				${linkSchemes(process.env)}
			</array>
		</dict>
	</array>
	<key>NSCameraUsageDescription</key>
	<string>To scan QR codes and to check your identity</string>
	<key>NSMicrophoneUsageDescription</key>
	<string>To check your identity</string>
	<key>NSPhotoLibraryUsageDescription</key>
	<string>To save pictures</string>
	<key>NSPhotoLibraryAddUsageDescription</key>
	<string>To save pictures</string>`;

/**
 * Entries that are removed from the generated `Info.plist`. With them, iOS would start a second,
 * hidden instance of the app behind that of `SceneDelegate`.
 */
const STORYBOARD_ENTRIES = [
  `
            <key>UISceneStoryboardFile</key>
            <string>Main</string>`,
  `
	<key>UIMainStoryboardFile</key>
	<string>Main</string>`,
];

/** iOS only allows a domain's passkeys if the app and the domain name each other. */
const entitlements = (domain) => `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
<dict>
	<key>com.apple.developer.associated-domains</key>
	<array>
		<string>webcredentials:${domain}</string>
	</array>
</dict>
</plist>
`;

/** Sets the team that signs the app, and the domain whose passkeys it may use. */
function addSigning(project, { IOS_TEAM: team, VITE_PROD_DOMAIN: domain }) {
  if (domain) writeFileSync(`${APP}/App.entitlements`, entitlements(domain));
  const style = 'CODE_SIGN_STYLE = Automatic;';
  const lines = [
    ...(domain ? ['CODE_SIGN_ENTITLEMENTS = App/App.entitlements;'] : []),
    style,
    ...(team ? [`DEVELOPMENT_TEAM = ${team};`] : []),
  ];
  return project.replaceAll(style, lines.join('\n\t\t\t\t'));
}

const objectId = (name) =>
  createHash('sha256').update(name).digest('hex').slice(0, 24).toUpperCase();

/**
 * Xcode only builds files that are listed in its project three times: as a file, in a folder, and
 * in a build step.
 */
function addToProject(project, { name, type, step }) {
  const file = `${objectId(name)} /* ${name} */`;
  const built = `${objectId(`${name} in ${step}`)} /* ${name} in ${step} */`;
  const additions = [
    ['/* Begin PBXBuildFile section */', `${built} = {isa = PBXBuildFile; fileRef = ${file}; };`],
    [
      '/* Begin PBXFileReference section */',
      `${file} = {isa = PBXFileReference; lastKnownFileType = ${type}; path = "${name}"; sourceTree = "<group>"; };`,
    ],
    ['/* App */ = {\n\t\t\tisa = PBXGroup;\n\t\t\tchildren = (', `\t\t${file},`],
    [
      `/* ${step} */ = {\n\t\t\tisa = PBX${step}BuildPhase;\n\t\t\tbuildActionMask = 2147483647;\n\t\t\tfiles = (`,
      `\t\t${built},`,
    ],
  ];
  return additions.reduce(
    (text, [anchor, line]) => insertAfter(text, anchor, `\n\t\t${line}`),
    project,
  );
}

const FILES = [
  { name: 'MainViewController.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'ShellChannelsPlugin.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'NetworkSessions.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'HttpRequests.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'StreamSockets.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'ThirdPartyVisit.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'WebPages.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'PasskeysPlugin.swift', type: 'sourcecode.swift', step: 'Sources' },
  { name: 'GoogleService-Info.plist', type: 'text.plist.xml', step: 'Resources' },
];

/** Folders with the translated permission texts, one per language. */
const translations = () =>
  readdirSync('native/ios')
    .filter((name) => name.endsWith('.lproj'))
    .map((name) => ({ name, type: 'folder', step: 'Resources' }));

/** Adapts the generated project to the app. */
export function prepareIos(version) {
  cpSync('native/ios', APP, { recursive: true });
  editFile(`${APP}/Info.plist`, (text) =>
    STORYBOARD_ENTRIES.reduce(
      (rest, entry) => replaceText(rest, entry, ''),
      insertAfter(text, '<dict>', settings()),
    ),
  );
  editFile(PROJECT, (text) =>
    [...FILES, ...translations()]
      .filter(({ name }) => existsSync(`native/ios/${name}`))
      .reduce(addToProject, addSigning(text, process.env))
      .replaceAll(/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version};`)
      .replaceAll(/(IPHONEOS_DEPLOYMENT_TARGET) = .*;/g, `$1 = ${MIN_IOS_VERSION};`),
  );
}
