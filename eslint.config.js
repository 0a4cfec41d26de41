// @ts-check
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/**
 * What a page imports from these front doors lands in what loads before the first screen, because the start uses them
 * too. Each part has a door of its own; those that fields of forms have lead to the same place.
 */
const firstLoad = [
  {
    regex: '^@ionic/angular(?!/(ion-(app|content|menu|nav)|(animation|menu)-controller|common)$)',
    allowTypeImports: true,
    message:
      "It would load before the first screen. IonContent comes from '@ionic/angular/ion-content', modals and the like from '@services/foundation/overlays', fields and buttons are native; for anything else define the element itself ('@ionic/core/components/ion-….js'), as the date picker does.",
  },
  {
    group: ['@angular/common'],
    importNamePattern: '^((Date|Decimal|Currency|Percent|I18n.*)Pipe|CommonModule|format.*)$',
    message: 'It would load before the first screen: the ui-kit has pipes for dates, amounts and texts.',
  },
];

/** Imports point down: pages, ui-kit, services, platform. Nothing below knows what stands above it. */
const imports = (...above) => ({
  '@typescript-eslint/no-restricted-imports': [
    'error',
    {
      patterns: [
        ...firstLoad,
        ...above.map((folder) => ({
          group: [`**/${folder}/**`, `@${folder}/**`],
          // The servers' records have their types in services/api; everyone may name them.
          allowTypeImports: above.includes('api'),
          message: 'Imports point down: app, pages, ui-kit, services (engagement, shop, api, foundation), platform.',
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
      // Selectors follow the screens' own names.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
    },
  },
  { files: ['src/**/*.html'], extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility] },
  { files: ['src/**/*.ts'], rules: imports() },
  { files: ['src/pages/**/*.ts'], rules: imports('app') },
  { files: ['src/ui-kit/**/*.ts'], rules: imports('app', 'pages') },
  { files: ['src/services/**/*.ts'], rules: imports('app', 'pages', 'ui-kit') },
  { files: ['src/services/shop/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'engagement') },
  { files: ['src/services/api/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'engagement', 'shop') },
  {
    files: ['src/services/foundation/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: imports('app', 'pages', 'ui-kit', 'engagement', 'shop', 'api'),
  },
  { files: ['src/platform/**/*.ts'], rules: imports('app', 'pages', 'ui-kit', 'services') },
);
