Pod::Spec.new do |s|
  s.name           = 'IterableDelegate'
  s.version        = '1.0.0'
  s.summary        = "Passes the CRM's pushes to its SDK and to the app"
  s.license        = 'UNLICENSED'
  s.author         = 'The app'
  s.homepage       = 'https://www.morvelatv.example'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { git: '' }
  s.static_framework = true

  s.dependency 'ExpoModulesCore'
  s.dependency 'ExpoNotifications'
  s.dependency 'Iterable-iOS-SDK'

  s.source_files = '**/*.swift'
  s.pod_target_xcconfig = { 'DEFINES_MODULE' => 'YES', 'SWIFT_COMPILATION_MODE' => 'wholemodule' }
end
