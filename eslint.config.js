// @ts-check
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** Imports point down: pages, ui-kit, services, platform. Nothing below knows what stands above it. */
const above = (...folders) => ({
  'no-restricted-imports': [
    'error',
    {
      patterns: folders.map((folder) => ({
        group: [`**/${folder}/**`, `@${folder}/**`],
        message: 'Imports point down: app, pages, ui-kit, services, platform.',
      })),
    },
  ],
});

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'test-results/'] },
  {
    files: ['**/*.ts'],
    extends: [tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      // Selectors follow the screens' own names.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
    },
  },
  { files: ['src/**/*.html'], extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility] },
  { files: ['src/pages/**/*.ts'], rules: above('app') },
  { files: ['src/ui-kit/**/*.ts'], rules: above('app', 'pages') },
  { files: ['src/services/**/*.ts'], rules: above('app', 'pages', 'ui-kit') },
  { files: ['src/platform/**/*.ts'], rules: above('app', 'pages', 'ui-kit', 'services') },
);
