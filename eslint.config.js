// @ts-check
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/**
 * The app's start-up uses these packages too. So everything that a page imports from their main entry points is loaded
 * before the first screen and delays it. Ionic has a separate entry point for each component, which avoids that, except
 * for form fields.
 */
const firstLoad = [
  {
    regex: '^@ionic/angular(?!/(ion-(app|content|menu|nav)|(animation|menu)-controller|common)$)',
    allowTypeImports: true,
    message:
      "This would be loaded before the first screen. Import IonContent from '@ionic/angular/ion-content', and modals, alerts and popovers from '@services/foundation/overlays'. Use native fields and buttons. For anything else, define the custom element ('@ionic/core/components/ion-….js'), as the date picker does.",
  },
  {
    group: ['@angular/common'],
    importNamePattern: '^((Date|Decimal|Currency|Percent|I18n.*)Pipe|CommonModule|format.*)$',
    message: 'This would be loaded before the first screen. Use the pipes of the ui-kit for dates, amounts and texts.',
  },
];

/** Forbids imports from the folders `above`. The order is app, pages, ui-kit, services, platform. */
const imports = (...above) => ({
  '@typescript-eslint/no-restricted-imports': [
    'error',
    {
      patterns: [
        ...firstLoad,
        ...above.map((folder) => ({
          group: [`**/${folder}/**`, `@${folder}/**`],
          // `services/foundation` may import the types of the servers' records from `services/api`.
          allowTypeImports: above.includes('api'),
          message:
            'Import only from folders further down in this list: app, pages, ui-kit, services (engagement, payments and shop, api, foundation), platform.',
        })),
      ],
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
      // Selectors have no prefix and are named after the page or component.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
    },
  },
  { files: ['src/**/*.html'], extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility] },
  { files: ['src/**/*.ts'], rules: imports() },
  { files: ['src/pages/**/*.ts'], rules: imports('app') },
  { files: ['src/ui-kit/**/*.ts'], rules: imports('app', 'pages') },
  { files: ['src/services/**/*.ts'], rules: imports('app', 'pages', 'ui-kit') },
  { files: ['src/services/{payments,shop}/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'engagement') },
  { files: ['src/services/api/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'engagement', 'payments', 'shop') },
  {
    files: ['src/services/foundation/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: imports('app', 'pages', 'ui-kit', 'engagement', 'payments', 'shop', 'api'),
  },
  { files: ['src/platform/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'services') },
);
