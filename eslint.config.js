// @ts-check
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** Imports point down: pages, ui-kit, services, platform. Nothing below knows what stands above it. */
const above = (...folders) => ({
  '@typescript-eslint/no-restricted-imports': [
    'error',
    {
      patterns: folders.map((folder) => ({
        group: [`**/${folder}/**`, `@${folder}/**`],
        // The servers' records have their types in services/api; everyone may name them.
        allowTypeImports: folders.includes('api'),
        message: 'Imports point down: app, pages, ui-kit, services (engagement, shop, api, foundation), platform.',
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
  { files: ['src/services/shop/**/*.ts'], rules: above('app', 'pages', 'ui-kit', 'engagement') },
  { files: ['src/services/api/**/*.ts'], rules: above('app', 'pages', 'ui-kit', 'engagement', 'shop') },
  {
    files: ['src/services/foundation/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: above('app', 'pages', 'ui-kit', 'engagement', 'shop', 'api'),
  },
  { files: ['src/platform/**/*.ts'], rules: above('app', 'pages', 'ui-kit', 'services') },
);
