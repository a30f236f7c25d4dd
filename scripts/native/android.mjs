import { copyFileSync, cpSync, existsSync } from 'node:fs';
import { editFile, insertAfter, replaceText } from './editFile.mjs';

const APP = 'android/app';
const GOOGLE_SERVICES_FILE = 'native/android/google-services.json';
const SIGNING_FILE = 'native/android/signing.properties';

const LINKS = `

            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="tembix" />
            </intent-filter>`;

/** With `required="false"`, the store also offers the app to devices that lack these. */
const CAMERA_AND_MICROPHONE = `
    <uses-permission android:name="android.permission.RECORD_AUDIO" />
    <uses-permission android:name="android.permission.MODIFY_AUDIO_SETTINGS" />
    <uses-permission android:name="android.permission.CAMERA" />
    <uses-feature android:name="android.hardware.camera" android:required="false" />
    <uses-feature android:name="android.hardware.camera.autofocus" android:required="false" />
    <uses-feature android:name="android.hardware.microphone" android:required="false" />`;

/** For the window that shows prices over other apps, while the app runs in the background. */
const FLOATING_WINDOW = `
    <uses-permission android:name="android.permission.SYSTEM_ALERT_WINDOW" />
    <uses-permission android:name="android.permission.FOREGROUND_SERVICE" />
    <uses-permission android:name="android.permission.FOREGROUND_SERVICE_SPECIAL_USE" />`;

const FLOATING_WINDOW_SERVICE = `

        <service
            android:name=".FloatingWindowService"
            android:exported="false"
            android:foregroundServiceType="specialUse">
            <property
                android:name="android.app.PROPERTY_SPECIAL_USE_FGS_SUBTYPE"
                android:value="Live prices in a window that the user keeps over other apps" />
        </service>`;

/** Without these declarations, Android tells the app that there is no store and no camera app. */
const OTHER_APPS = `
    <queries>
        <package android:name="com.android.vending" />
        <intent>
            <action android:name="android.media.action.IMAGE_CAPTURE" />
        </intent>
    </queries>`;

function editManifest(manifest) {
  let text = insertAfter(manifest, '</intent-filter>', LINKS);
  text = insertAfter(text, '<!-- Permissions -->\n', CAMERA_AND_MICROPHONE);
  text = insertAfter(text, '<!-- Permissions -->\n', OTHER_APPS);
  text = insertAfter(text, '<!-- Permissions -->\n', FLOATING_WINDOW);
  text = insertAfter(text, '</activity>', FLOATING_WINDOW_SERVICE);
  text = insertAfter(
    text,
    'android:name=".MainActivity"',
    '\n            android:screenOrientation="portrait"',
  );
  // Backups would copy the session to other phones.
  text = replaceText(text, 'android:allowBackup="true"', 'android:allowBackup="false"');
  // Transfers from phone to phone ignore `allowBackup` and follow these rules instead.
  // `tools:replace` is needed because a library sets the same two attributes.
  text = insertAfter(
    text,
    'android:allowBackup="false"',
    `
        android:dataExtractionRules="@xml/data_extraction_rules"
        tools:replace="android:allowBackup,android:dataExtractionRules"`,
  );
  return insertAfter(text, '<manifest', ' xmlns:tools="http://schemas.android.com/tools"');
}

/** For passkeys. The second library lets users store them with Google. */
const CREDENTIALS = `
    implementation "androidx.credentials:credentials:1.5.0"
    implementation "androidx.credentials:credentials-play-services-auth:1.5.0"`;

/**
 * `okhttp` is for the shell's own connections, `webkit` for the floating window and the proxy of
 * test builds. Other libraries already include both.
 */
const NETWORK = `
    implementation "androidx.webkit:webkit:$androidxWebkitVersion"
    implementation "com.squareup.okhttp3:okhttp:4.12.0"`;

/**
 * Adds the Gradle plug-in of the crash reporter. It gives each build an ID, without which the
 * reporter would crash the app.
 */
function addCrashReporter() {
  copyFileSync(GOOGLE_SERVICES_FILE, `${APP}/google-services.json`);
  editFile('android/build.gradle', (text) =>
    insertAfter(
      text,
      'dependencies {',
      "\n        classpath 'com.google.firebase:firebase-crashlytics-gradle:3.0.2'",
    ),
  );
  editFile(`${APP}/build.gradle`, (text) =>
    insertAfter(
      text,
      "apply plugin: 'com.google.gms.google-services'",
      "\n        apply plugin: 'com.google.firebase.crashlytics'",
    ),
  );
}

/** Reads the signing key of releases from its place outside the generated project. */
const SIGNING = `
    def signing = new Properties()
    file('../../${SIGNING_FILE}').withInputStream { signing.load(it) }
    signingConfigs {
        release {
            storeFile file(signing['storeFile'])
            storePassword signing['storePassword']
            keyAlias signing['keyAlias']
            keyPassword signing['keyPassword']
        }
    }`;

const signReleases = (text) =>
  insertAfter(
    insertAfter(text, '\nandroid {', SIGNING),
    'release {\n            minifyEnabled false',
    '\n            signingConfig signingConfigs.release',
  );

/** Converts "2.0.1119" to 20001119. The store only accepts increasing numbers. */
function versionCode(version) {
  const [major, minor, patch] = version.split('.').map(Number);
  return major * 10_000_000 + minor * 100_000 + patch;
}

/** Adapts the generated project to the app. */
export function prepareAndroid(version) {
  cpSync('native/android/java', `${APP}/src/main/java/com/tembix/app`, { recursive: true });
  cpSync('native/android/res', `${APP}/src/main/res`, { recursive: true });
  // The native code needs Android 8. The plug-ins use the same variable.
  editFile('android/variables.gradle', (text) =>
    replaceText(text, 'minSdkVersion = 24', 'minSdkVersion = 26'),
  );
  editFile(`${APP}/src/main/AndroidManifest.xml`, editManifest);
  editFile(`${APP}/build.gradle`, (template) => {
    let text = insertAfter(template, 'dependencies {', CREDENTIALS);
    text = insertAfter(text, 'dependencies {', NETWORK);
    text = replaceText(text, 'versionCode 1', `versionCode ${versionCode(version)}`);
    return replaceText(text, 'versionName "1.0"', `versionName "${version}"`);
  });
  if (existsSync(GOOGLE_SERVICES_FILE)) addCrashReporter();
  if (existsSync(SIGNING_FILE)) editFile(`${APP}/build.gradle`, signReleases);
}
