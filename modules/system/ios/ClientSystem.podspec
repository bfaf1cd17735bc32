Pod::Spec.new do |s|
  s.name           = 'ClientSystem'
  s.version        = '1.0.0'
  s.summary        = 'What the client needs of the system and no package offers'
  s.author         = 'Site client'
  s.homepage       = 'https://localhost'
  s.license        = 'Proprietary'
  s.platforms      = { :ios => '16.4' }
  s.swift_version  = '5.9'
  s.source         = { git: '' }
  s.static_framework = true
  s.dependency 'ExpoModulesCore'
  s.source_files   = '**/*.swift'
end
