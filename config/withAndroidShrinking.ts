import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins'
import withBuildProperties from 'expo-build-properties'

/** Keeps classes that packages look up by name at run time. R8 would otherwise remove or rename them. */
const extraProguardRules = `
-keepattributes SourceFile,LineNumberTable
-keep class expo.modules.ExpoModulesPackageList { *; }
-keep class expo.modules.kotlin.records.** { *; }
-keep class expo.modules.adapters.react.apploader.RNHeadlessAppLoader { *; }
-keep class com.adjust.sdk.** { *; }
-keep class com.android.installreferrer.** { *; }
-keep class com.google.android.gms.ads.identifier.** { *; }
-keep class com.google.android.gms.common.ConnectionResult { int SUCCESS; }
-keepnames class com.swmansion.gesturehandler.react.RNGestureHandlerModule
-keepnames class com.swmansion.rnscreens.ScreenStackFragment`

const templateRules = 'proguard-android.txt'

/** Lets R8 remove unused code and rename the rest. The rules file in Expo's template would prevent both. */
const withAndroidShrinking: ConfigPlugin = (config) =>
  withAppBuildGradle(
    withBuildProperties(config, { android: { enableMinifyInReleaseBuilds: true, extraProguardRules } }),
    (project) => {
      const { contents } = project.modResults
      if (!contents.includes(templateRules))
        throw new Error(`withAndroidShrinking: android/app/build.gradle doesn't name ${templateRules}`)
      project.modResults.contents = contents.replace(templateRules, 'proguard-android-optimize.txt')
      return project
    },
  )

export default withAndroidShrinking
