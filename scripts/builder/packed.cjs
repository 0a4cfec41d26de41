const { createBuilder } = require('@angular-devkit/architect');

/** `ng build`: the target "compile" in the same configuration, then `pack.mjs`. */
exports.default = createBuilder(async (_, context) => {
  const target = { ...context.target, target: 'compile' };
  const compiling = await context.scheduleTarget(target);
  const result = await compiling.result;
  await compiling.stop();
  if (result.success) {
    const { pack } = await import('../pack.mjs');
    await pack((await context.getTargetOptions(target)).outputPath.base);
  }
  return result;
});
